#include "app/rank_requests.h"

#include "data/records/define.h"
#include "data/records/rows_rank.h"
#include "data/tables/data_manager.h"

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

template <class Answer>
struct SeasonRequest : BaseFriendSendPacket {
  using Reply = Answer;
  int32_t season;
  void fields(auto&& f) { FIELDS(season); }
};

template <class Answer>
struct OwnSeasonRequest : BaseFriendSendPacket {
  using Reply = Answer;
  int32_t season;
  int64_t userKey;
  void fields(auto&& f) { FIELDS(season, userKey); }
};

template <class Answer>
struct LadderScoreRequest : BaseFriendSendPacket {
  using Reply = Answer;
  int32_t season;
  int64_t userKey;
  int32_t rank;
  void fields(auto&& f) { FIELDS(season, userKey, rank); }
};

struct PacketSendGetDamageLadderRankList : BaseFriendSendPacket {
  using Reply = PacketReceiveGetDamageLadderRankList;
  int32_t season;
  int64_t userKey;
  int32_t round;
  void fields(auto&& f) { FIELDS(season, userKey, round); }
};

struct PacketSendGetGamblerRankListPacket : BaseFriendSendPacket {
  using Reply = PacketReceiveGetGamblerRankListPacket;
  int32_t rankType;
  int64_t userKey;
  void fields(auto&& f) { FIELDS(rankType, userKey); }
};

struct PacketSendGetOddRankListPacket : BaseFriendSendPacket {
  using Reply = PacketReceiveGetOddRankListPacket;
  int32_t season, group;
  void fields(auto&& f) { FIELDS(season, group); }
};

// Who is being placed competes with players whom the tables invent.
void rankAmongBeginners(LadderRankInfo& own) {
  if (own.curWeekLadderGrade != Define::RANK_LADDER_GROUP_GRADE::RANK_LADDER_GROUP_BATCH) return;
  const auto& others = DataManager::get()._groupRankNewbieInfoList;
  own.curWeekLadderRank = 1 + static_cast<int32_t>(std::ranges::count_if(others, [&](const auto& other) {
                            return other.lp > own.curWeekLadderPoint;
                          }));
}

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

void PacketReceiveGetDamageLadderRankList::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  root.read("myScore", myScore);
  ParseUserInfoList(lstUserInfo, root);
}

void LadderScoreReply::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  root.read("rank", rank);
  root.read("score", score);
}

void SeasonRankReply::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  seasonRankInfo.ParseJson(root);
}

void PacketReceiveGetTeamTagRankList::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  rankInfo.ParseJson(root);
}

namespace WebNetworkMgr {

web::Sent<ReceiveGetUserLadderGroupRankInfoPacket> SendGetUserLadderGroupRankInfo(
    web::Finished<ReceiveGetUserLadderGroupRankInfoPacket> finishCb, int64_t accountSeq, bool isLock) {
  const auto ranked = [finishCb = std::move(finishCb)](const auto& reply) {
    if (reply) rankAmongBeginners(reply->ladderRankInfo);
    if (finishCb) finishCb(reply);
  };
  return web::send(SendGetUserLadderGroupRankInfoPacket{SendType::GetUserLadderGroupRankInfo, accountSeq},
                   isLock, ranked);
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

web::Sent<PacketReceiveGetGeniusLadderRankList> SendGetGeniusLadderRankList(
    web::Finished<PacketReceiveGetGeniusLadderRankList> finishCb, int32_t season, int64_t userKey,
    bool isLock) {
  return web::send(OwnSeasonRequest<PacketReceiveGetGeniusLadderRankList>{SendType::GetGeniusLadderRankList,
                                                                          season, userKey},
                   isLock, std::move(finishCb));
}

web::Sent<PacketReceiveGetNewbieLadderRankList> SendGetNewbieLadderRankList(
    web::Finished<PacketReceiveGetNewbieLadderRankList> finishCb, int32_t season, int64_t userKey,
    bool isLock) {
  return web::send(OwnSeasonRequest<PacketReceiveGetNewbieLadderRankList>{SendType::GetNewbieLadderRankList,
                                                                          season, userKey},
                   isLock, std::move(finishCb));
}

web::Sent<PacketReceiveGetGeniusLadderRankScore> SendGetGeniusLadderRankScore(
    web::Finished<PacketReceiveGetGeniusLadderRankScore> finishCb, int32_t season, int64_t userKey,
    int32_t rank, bool isLock) {
  return web::send(
      LadderScoreRequest<PacketReceiveGetGeniusLadderRankScore>{SendType::GetGeniusLadderRankScore, season,
                                                                userKey, rank},
      isLock, std::move(finishCb));
}

web::Sent<PacketReceiveGetNewbieLadderRankScore> SendGetNewbieLadderRankScore(
    web::Finished<PacketReceiveGetNewbieLadderRankScore> finishCb, int32_t season, int64_t userKey,
    int32_t rank, bool isLock) {
  return web::send(
      LadderScoreRequest<PacketReceiveGetNewbieLadderRankScore>{SendType::GetNewbieLadderRankScore, season,
                                                                userKey, rank},
      isLock, std::move(finishCb));
}

web::Sent<PacketReceiveGetDamageLadderRankList> GetDamageLadderRankList(
    web::Finished<PacketReceiveGetDamageLadderRankList> finishCb, int64_t userKey, int32_t season,
    int32_t round, bool isLock) {
  return web::send(
      PacketSendGetDamageLadderRankList{SendType::GetDamageLadderRankList, season, userKey, round}, isLock,
      std::move(finishCb));
}

web::Sent<PacketReceiveGetHardcoreMaxLadderRankList> SendGetHardcoreMaxLadderRankList(
    web::Finished<PacketReceiveGetHardcoreMaxLadderRankList> finishCb, int64_t userKey, int32_t season,
    bool isLock) {
  return web::send(
      OwnSeasonRequest<PacketReceiveGetHardcoreMaxLadderRankList>{SendType::GetHardcoreMaxLadderRankList,
                                                                  season, userKey},
      isLock, std::move(finishCb));
}

web::Sent<PacketReceiveGetHardcoreCurLadderRankList> SendGetHardcoreCurLadderRankList(
    web::Finished<PacketReceiveGetHardcoreCurLadderRankList> finishCb, int64_t userKey, int32_t season,
    bool isLock) {
  return web::send(
      OwnSeasonRequest<PacketReceiveGetHardcoreCurLadderRankList>{SendType::GetHardcoreCurLadderRankList,
                                                                  season, userKey},
      isLock, std::move(finishCb));
}

web::Sent<PacketReceiveGetGamblerRankListPacket> SendGetGamblerRankListPacket(
    web::Finished<PacketReceiveGetGamblerRankListPacket> finishCb, int32_t rankType, int64_t userKey,
    bool isLock) {
  return web::send(PacketSendGetGamblerRankListPacket{SendType::GetGamblerRankList, rankType, userKey},
                   isLock, std::move(finishCb));
}

web::Sent<PacketReceiveGetOddRankListPacket> SendGetOddRankListPacket(
    web::Finished<PacketReceiveGetOddRankListPacket> finishCb, int32_t season, int32_t group, bool isLock) {
  return web::send(PacketSendGetOddRankListPacket{SendType::GetOddRankList, season, group}, isLock,
                   std::move(finishCb));
}

web::Sent<PacketReceiveGetWorldRunRankListPacket> SendGetWorldRunRankListPacket(
    web::Finished<PacketReceiveGetWorldRunRankListPacket> finishCb, int32_t season, bool isLock) {
  return web::send(
      SeasonRequest<PacketReceiveGetWorldRunRankListPacket>{SendType::GetWorldRunRankList, season}, isLock,
      std::move(finishCb));
}

web::Sent<PacketReceiveGetTeamTagRankList> SendGetTeamTagRankList(
    web::Finished<PacketReceiveGetTeamTagRankList> finishCb, int32_t season, bool isLock) {
  return web::send(SeasonRequest<PacketReceiveGetTeamTagRankList>{SendType::GetTeamTagRankList, season},
                   isLock, std::move(finishCb));
}

}  // namespace WebNetworkMgr
