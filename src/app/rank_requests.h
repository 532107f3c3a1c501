// What the ranking service tells of the ladder's groups, of wealth, and of last week's best.
#pragma once

#include "data/records/web_ranking.h"
#include "net/web/web_network_mgr.h"

struct ReceiveGetUserLadderGroupRankInfoPacket : BaseFriendReceivePacket {
  LadderRankInfo ladderRankInfo;
  void JsonToPacket(data::JsonNode root) override;
};
struct PacketGetGetUserLadderInfoPacket : ReceiveGetUserLadderGroupRankInfoPacket {};

struct ReceiveGetGroupLadderRankListPacket : BaseFriendReceivePacket {
  int32_t ladderGrade = 0, ladderGroup = 0;
  std::vector<UserInfo> lstUserInfo;
  void JsonToPacket(data::JsonNode root) override;
};

struct ReceiveGetMyAssetRankInfoPacket : BaseFriendReceivePacket {
  std::string lastRankName;
  int64_t thisWeekTime = 0, nextWeekTime = 0;
  WeekMyInfo lastWeekMyInfo, curWeekMyInfo;
  void JsonToPacket(data::JsonNode root) override;
};

struct ReceiveGetAssetRankListPacket : BaseFriendReceivePacket {
  std::vector<UserInfo> lstUserInfo;
  int32_t rate = 0;
  void JsonToPacket(data::JsonNode root) override;
};

struct ReceiveGetLastWeekRankerPacket : BaseFriendReceivePacket {
  std::vector<UserInfo> lstLastWeekSeasonRanker, lstLastWeekAssetRanker;
  void JsonToPacket(data::JsonNode root) override;
};

namespace WebNetworkMgr {

web::Sent<ReceiveGetUserLadderGroupRankInfoPacket> SendGetUserLadderGroupRankInfo(
    web::Finished<ReceiveGetUserLadderGroupRankInfoPacket> finishCb, int64_t accountSeq, bool isLock);
web::Sent<ReceiveGetGroupLadderRankListPacket> SendGetLadderGroupRankList(
    web::Finished<ReceiveGetGroupLadderRankListPacket> finishCb, int32_t grade, int32_t group, bool isLock);
web::Sent<ReceiveGetMyAssetRankInfoPacket> SendGetMyAssetRankInfo(
    web::Finished<ReceiveGetMyAssetRankInfoPacket> finishCb, int64_t seq, bool isLock);
web::Sent<ReceiveGetAssetRankListPacket> GetAssetRankList(
    web::Finished<ReceiveGetAssetRankListPacket> finishCb, bool isLock);
web::Sent<ReceiveGetLastWeekRankerPacket> SendGetLastWeekRanker(
    web::Finished<ReceiveGetLastWeekRankerPacket> finishCb, bool isLock);
web::Sent<PacketGetGetUserLadderInfoPacket> SendGetUserLadderInfo(
    web::Finished<PacketGetGetUserLadderInfoPacket> finishCb, int64_t accountSeq, int32_t season,
    bool isLock);

}  // namespace WebNetworkMgr
