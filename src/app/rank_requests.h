// What the ranking service tells: of the ladders, of wealth, of the seasons' events, and of last week's best.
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

// The best of a ladder, and the player's own place among all who play in it.
template <class Count>
struct LadderListReply : BaseFriendReceivePacket {
  Count peopleCount = -1, myRank = -1;
  int64_t myScore = -1;
  std::vector<UserInfo> lstUserInfo;
  void JsonToPacket(data::JsonNode root) override {
    BaseFriendReceivePacket::JsonToPacket(root);
    root.read("peopleCount", peopleCount);
    root.read("myRank", myRank);
    root.read("myScore", myScore);
    ParseUserInfoList(lstUserInfo, root);
  }
};
struct PacketReceiveGetGeniusLadderRankList : LadderListReply<int32_t> {};
struct PacketReceiveGetNewbieLadderRankList : LadderListReply<int32_t> {};
struct PacketReceiveGetHardcoreMaxLadderRankList : LadderListReply<int64_t> {};
struct PacketReceiveGetHardcoreCurLadderRankList : PacketReceiveGetHardcoreMaxLadderRankList {};

struct PacketReceiveGetDamageLadderRankList : BaseFriendReceivePacket {
  int64_t myScore = -1;
  std::vector<UserInfo> lstUserInfo;
  void JsonToPacket(data::JsonNode root) override;
};

// One player's place in a ladder.
struct LadderScoreReply : BaseFriendReceivePacket {
  int32_t rank = -1;
  int64_t score = -1;
  void JsonToPacket(data::JsonNode root) override;
};
struct PacketReceiveGetGeniusLadderRankScore : LadderScoreReply {};
struct PacketReceiveGetNewbieLadderRankScore : LadderScoreReply {};

// The rankings of an event's season.
struct SeasonRankReply : BaseFriendReceivePacket {
  SeasonRankInfo seasonRankInfo;
  void JsonToPacket(data::JsonNode root) override;
};
struct PacketReceiveGetGamblerRankListPacket : SeasonRankReply {};
struct PacketReceiveGetOddRankListPacket : SeasonRankReply {};
struct PacketReceiveGetWorldRunRankListPacket : SeasonRankReply {};

struct PacketReceiveGetTeamTagRankList : BaseFriendReceivePacket {
  TeamTagRankInfo rankInfo;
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

// --- the ladders
web::Sent<PacketReceiveGetGeniusLadderRankList> SendGetGeniusLadderRankList(
    web::Finished<PacketReceiveGetGeniusLadderRankList> finishCb, int32_t season, int64_t userKey,
    bool isLock);
web::Sent<PacketReceiveGetNewbieLadderRankList> SendGetNewbieLadderRankList(
    web::Finished<PacketReceiveGetNewbieLadderRankList> finishCb, int32_t season, int64_t userKey,
    bool isLock);
web::Sent<PacketReceiveGetGeniusLadderRankScore> SendGetGeniusLadderRankScore(
    web::Finished<PacketReceiveGetGeniusLadderRankScore> finishCb, int32_t season, int64_t userKey,
    int32_t rank, bool isLock);
web::Sent<PacketReceiveGetNewbieLadderRankScore> SendGetNewbieLadderRankScore(
    web::Finished<PacketReceiveGetNewbieLadderRankScore> finishCb, int32_t season, int64_t userKey,
    int32_t rank, bool isLock);
web::Sent<PacketReceiveGetDamageLadderRankList> GetDamageLadderRankList(
    web::Finished<PacketReceiveGetDamageLadderRankList> finishCb, int64_t userKey, int32_t season,
    int32_t round, bool isLock);
web::Sent<PacketReceiveGetHardcoreMaxLadderRankList> SendGetHardcoreMaxLadderRankList(
    web::Finished<PacketReceiveGetHardcoreMaxLadderRankList> finishCb, int64_t userKey, int32_t season,
    bool isLock);
web::Sent<PacketReceiveGetHardcoreCurLadderRankList> SendGetHardcoreCurLadderRankList(
    web::Finished<PacketReceiveGetHardcoreCurLadderRankList> finishCb, int64_t userKey, int32_t season,
    bool isLock);

// --- events
web::Sent<PacketReceiveGetGamblerRankListPacket> SendGetGamblerRankListPacket(
    web::Finished<PacketReceiveGetGamblerRankListPacket> finishCb, int32_t rankType, int64_t userKey,
    bool isLock);
web::Sent<PacketReceiveGetOddRankListPacket> SendGetOddRankListPacket(
    web::Finished<PacketReceiveGetOddRankListPacket> finishCb, int32_t season, int32_t group, bool isLock);
web::Sent<PacketReceiveGetWorldRunRankListPacket> SendGetWorldRunRankListPacket(
    web::Finished<PacketReceiveGetWorldRunRankListPacket> finishCb, int32_t season, bool isLock);
web::Sent<PacketReceiveGetTeamTagRankList> SendGetTeamTagRankList(
    web::Finished<PacketReceiveGetTeamTagRankList> finishCb, int32_t season, bool isLock);

}  // namespace WebNetworkMgr
