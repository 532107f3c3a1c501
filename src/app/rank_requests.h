// What the friend service tells of rankings: the ladders, wealth, the seasons' events, and last week's best.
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

// The first players of a ladder, and the player's own place in it.
template <class Count>
struct LadderListReply : BaseFriendReceivePacket {
  Count peopleCount = -1, myRank = -1;
  int64_t myScore = -1;
  std::vector<UserInfo> lstUserInfo;
  void JsonToPacket(data::JsonNode root) override {
    BaseFriendReceivePacket::JsonToPacket(root);
    READ(root, peopleCount, myRank, myScore);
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

// --- the requests

// A request type sets its own name, so that sending needs no more than this:
// `web::send(PacketSendGetTeamTagRankList{.season = 1})`.
template <SendType::Type name, class Answer>
struct RankRequest : BaseFriendSendPacket {
  using Reply = Answer;
  RankRequest() : BaseFriendSendPacket(name) {}
};

struct SendGetUserLadderGroupRankInfoPacket
    : RankRequest<SendType::GetUserLadderGroupRankInfo, ReceiveGetUserLadderGroupRankInfoPacket> {
  int64_t userKey;
  void fields(auto&& f) { FIELDS(userKey); }
};

struct SendGetLadderGroupRankListPacket
    : RankRequest<SendType::GetLadderGroupRankList, ReceiveGetGroupLadderRankListPacket> {
  int32_t ladderGrade, ladderGroup;
  void fields(auto&& f) { FIELDS(ladderGrade, ladderGroup); }
};

struct SendGetMyAssetRankInfoPacket
    : RankRequest<SendType::GetMyAssetRankInfo, ReceiveGetMyAssetRankInfoPacket> {
  int64_t userKey;
  void fields(auto&& f) { FIELDS(userKey); }
};

struct SendGetAssetRankListPacket : RankRequest<SendType::GetAssetRankList, ReceiveGetAssetRankListPacket> {
  int32_t minRank = 1, maxRank = 1000;
  void fields(auto&& f) { FIELDS(minRank, maxRank); }
};

struct SendGetLastWeekRankerPacket
    : RankRequest<SendType::GetLastWeekRanker, ReceiveGetLastWeekRankerPacket> {};

struct PacketSendGetUserLadderInfoPacket
    : RankRequest<SendType::GetUserLadderInfo, PacketGetGetUserLadderInfoPacket> {
  int64_t userKey;
  int32_t season;
  void fields(auto&& f) { FIELDS(userKey, season); }
};

// The best of a season, and the place of the player `userKey`.
template <SendType::Type name, class Answer>
struct LadderListRequest : RankRequest<name, Answer> {
  int32_t season;
  int64_t userKey;
  void fields(auto&& f) { FIELDS(season, userKey); }
};
using PacketSendGetGeniusLadderRankList =
    LadderListRequest<SendType::GetGeniusLadderRankList, PacketReceiveGetGeniusLadderRankList>;
using PacketSendGetNewbieLadderRankList =
    LadderListRequest<SendType::GetNewbieLadderRankList, PacketReceiveGetNewbieLadderRankList>;
using PacketSendGetHardcoreMaxLadderRankList =
    LadderListRequest<SendType::GetHardcoreMaxLadderRankList, PacketReceiveGetHardcoreMaxLadderRankList>;
using PacketSendGetHardcoreCurLadderRankList =
    LadderListRequest<SendType::GetHardcoreCurLadderRankList, PacketReceiveGetHardcoreCurLadderRankList>;

struct PacketSendGetDamageLadderRankList
    : RankRequest<SendType::GetDamageLadderRankList, PacketReceiveGetDamageLadderRankList> {
  int32_t season;
  int64_t userKey;
  int32_t round;
  void fields(auto&& f) { FIELDS(season, userKey, round); }
};

struct PacketSendGetGamblerRankListPacket
    : RankRequest<SendType::GetGamblerRankList, PacketReceiveGetGamblerRankListPacket> {
  int32_t rankType;
  int64_t userKey;
  void fields(auto&& f) { FIELDS(rankType, userKey); }
};

struct PacketSendGetOddRankListPacket
    : RankRequest<SendType::GetOddRankList, PacketReceiveGetOddRankListPacket> {
  int32_t season, group;
  void fields(auto&& f) { FIELDS(season, group); }
};

struct PacketSendGetWorldRunRankListPacket
    : RankRequest<SendType::GetWorldRunRankList, PacketReceiveGetWorldRunRankListPacket> {
  int32_t season;
  void fields(auto&& f) { FIELDS(season); }
};

struct PacketSendGetTeamTagRankList
    : RankRequest<SendType::GetTeamTagRankList, PacketReceiveGetTeamTagRankList> {
  int32_t season;
  void fields(auto&& f) { FIELDS(season); }
};
