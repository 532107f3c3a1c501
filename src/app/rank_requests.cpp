#include "app/rank_requests.h"

namespace {

template <class Answer>
struct UserRankRequest : BaseFriendSendPacket {
  using Reply = Answer;
  int64_t userKey;
  void fields(auto&& f) { FIELDS(userKey); }
};
using SendGetUserLadderGroupRankInfoPacket = UserRankRequest<ReceiveGetUserLadderGroupRankInfoPacket>;
using SendGetMyAssetRankInfoPacket = UserRankRequest<ReceiveGetMyAssetRankInfoPacket>;

struct SendGetLadderGroupRankListPacket : BaseFriendSendPacket {
  using Reply = ReceiveGetGroupLadderRankListPacket;
  int32_t ladderGrade, ladderGroup;
  void fields(auto&& f) { FIELDS(ladderGrade, ladderGroup); }
};

struct SendGetAssetRankListPacket : BaseFriendSendPacket {
  using Reply = ReceiveGetAssetRankListPacket;
  int32_t minRank = 1, maxRank = 1000;
  void fields(auto&& f) { FIELDS(minRank, maxRank); }
};

struct SendGetLastWeekRankerPacket : BaseFriendSendPacket {
  using Reply = ReceiveGetLastWeekRankerPacket;
};

struct PacketSendGetUserLadderInfoPacket : BaseFriendSendPacket {
  using Reply = PacketGetGetUserLadderInfoPacket;
  int64_t userKey;
  int32_t season;
  void fields(auto&& f) { FIELDS(userKey, season); }
};

}  // namespace

void ReceiveGetUserLadderGroupRankInfoPacket::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  ladderRankInfo.ParseJson(root);
}

void ReceiveGetGroupLadderRankListPacket::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  root.read("ladderGrade", ladderGrade);
  root.read("ladderGroup", ladderGroup);
  ParseUserInfoList(lstUserInfo, root);
}

void ReceiveGetMyAssetRankInfoPacket::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  root.read("lastRankName", lastRankName);
  root.read("thisWeekTime", thisWeekTime);
  root.read("nextWeekTime", nextWeekTime);
  lastWeekMyInfo.ParseJson(root["lastWeekMyInfo"]);
  curWeekMyInfo.ParseJson(root["curWeekMyInfo"]);
}

void ReceiveGetAssetRankListPacket::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  ParseUserInfoList(lstUserInfo, root);
  root.read("rate", rate);
}

void ReceiveGetLastWeekRankerPacket::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  root.read("lastWeekSeasonRanker", lstLastWeekSeasonRanker);
  root.read("lastWeekAssetRanker", lstLastWeekAssetRanker);
}

namespace WebNetworkMgr {

web::Sent<ReceiveGetUserLadderGroupRankInfoPacket> SendGetUserLadderGroupRankInfo(
    web::Finished<ReceiveGetUserLadderGroupRankInfoPacket> finishCb, int64_t accountSeq, bool isLock) {
  return web::send(SendGetUserLadderGroupRankInfoPacket{SendType::GetUserLadderGroupRankInfo, accountSeq},
                   isLock, std::move(finishCb));
}

web::Sent<ReceiveGetGroupLadderRankListPacket> SendGetLadderGroupRankList(
    web::Finished<ReceiveGetGroupLadderRankListPacket> finishCb, int32_t grade, int32_t group, bool isLock) {
  return web::send(SendGetLadderGroupRankListPacket{SendType::GetLadderGroupRankList, grade, group}, isLock,
                   std::move(finishCb));
}

web::Sent<ReceiveGetMyAssetRankInfoPacket> SendGetMyAssetRankInfo(
    web::Finished<ReceiveGetMyAssetRankInfoPacket> finishCb, int64_t seq, bool isLock) {
  return web::send(SendGetMyAssetRankInfoPacket{SendType::GetMyAssetRankInfo, seq}, isLock,
                   std::move(finishCb));
}

web::Sent<ReceiveGetAssetRankListPacket> GetAssetRankList(
    web::Finished<ReceiveGetAssetRankListPacket> finishCb, bool isLock) {
  return web::send(SendGetAssetRankListPacket{SendType::GetAssetRankList}, isLock, std::move(finishCb));
}

web::Sent<ReceiveGetLastWeekRankerPacket> SendGetLastWeekRanker(
    web::Finished<ReceiveGetLastWeekRankerPacket> finishCb, bool isLock) {
  return web::send(SendGetLastWeekRankerPacket{SendType::GetLastWeekRanker}, isLock, std::move(finishCb));
}

web::Sent<PacketGetGetUserLadderInfoPacket> SendGetUserLadderInfo(
    web::Finished<PacketGetGetUserLadderInfoPacket> finishCb, int64_t accountSeq, int32_t season,
    bool isLock) {
  return web::send(PacketSendGetUserLadderInfoPacket{SendType::GetUserLadderInfo, accountSeq, season}, isLock,
                   std::move(finishCb));
}

}  // namespace WebNetworkMgr
