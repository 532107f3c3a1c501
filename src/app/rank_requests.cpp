#include "app/rank_requests.h"

void ReceiveGetUserLadderGroupRankInfoPacket::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  ladderRankInfo.ParseJson(root);
}

void ReceiveGetGroupLadderRankListPacket::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  READ(root, ladderGrade, ladderGroup);
  ParseUserInfoList(lstUserInfo, root);
}

void ReceiveGetMyAssetRankInfoPacket::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  READ(root, lastRankName, thisWeekTime, nextWeekTime);
  lastWeekMyInfo.ParseJson(root["lastWeekMyInfo"]);
  curWeekMyInfo.ParseJson(root["curWeekMyInfo"]);
}

void ReceiveGetAssetRankListPacket::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  ParseUserInfoList(lstUserInfo, root);
  READ(root, rate);
}

void ReceiveGetLastWeekRankerPacket::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  root.read("lastWeekSeasonRanker", lstLastWeekSeasonRanker);
  root.read("lastWeekAssetRanker", lstLastWeekAssetRanker);
}

void PacketReceiveGetDamageLadderRankList::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  READ(root, myScore);
  ParseUserInfoList(lstUserInfo, root);
}

void SeasonRankReply::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  seasonRankInfo.ParseJson(root);
}

void PacketReceiveGetTeamTagRankList::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  rankInfo.ParseJson(root);
}
