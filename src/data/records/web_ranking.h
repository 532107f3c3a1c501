// Rankings, as the friend service sends them.
#pragma once

#include "data/records/web_user.h"

// The owner's standing in one ranking.
struct WeekMyInfo {
  bool rankParsed = false;
  int32_t rank = -1;  // -1: not ranked
  int64_t rankpoint = 0;
  // Nothing changes when there is no standing.
  void ParseJson(data::JsonNode node);
};

// The asset ranking. The friend cache gathers it from several replies.
struct RankInfo {
  bool _received = false;
  std::string lastRankName;
  int64_t thisWeekTime = 0;
  int64_t nextWeekTime = 0;
  WeekMyInfo lastWeekMyInfo;
  WeekMyInfo curWeekMyInfo;
  std::vector<UserInfo> lstUserInfo;
  int32_t rate = 0;
};

struct LadderRankInfo {
  bool _received = false;
  int32_t curWeekLadderGrade = 0;
  int32_t curWeekLadderGroup = 0;
  int32_t curWeekLadderRank = 0;
  int32_t curWeekLadderPeopleCount = 0;
  int64_t curWeekLadderPoint = 0;
  std::vector<UserInfo> lstUserInfoBest;
  std::vector<UserInfo> lstUserInfoMy;  // the owner's group
  // Reads the standing. The two lists come with other replies.
  void ParseJson(data::JsonNode node);
  bool IsValid() const { return curWeekLadderGrade != 0 && curWeekLadderRank > 0; }
};

struct SeasonRankInfo {
  int32_t rankType = 0;
  int32_t updateHour = 0;
  std::array<WeekMyInfo, 3> myInfo;  // by rank type - 1
  std::vector<UserInfo> lstUserInfo;
  void ParseJson(data::JsonNode node);
};

struct TeamTagRankInfo {
  int32_t updateHour = 0;
  std::vector<UserInfo> lstUserInfo;
  void ParseJson(data::JsonNode node);
};

// One of the best players of the ladder, with the items they played.
struct LadderRanker {
  int32_t rank = -1;
  int64_t accountSeq = -1;
  int32_t ladderSeason = -1;
  int32_t ladderRound = -1;
  int64_t ladderPoint = -1;
  std::array<int32_t, 9> skillList{};
  std::array<int32_t, 4> goodsList{};
  std::array<int32_t, 2> diceList{};
  int32_t character = -1;
  int32_t characterTranscendID = -1;
  std::string nickName;  // this and the next come with another reply
  std::string guildName;
  void ParseJson(data::JsonNode node);
};

struct LadderRankerInfo {
  std::vector<LadderRanker> ladderRankerList;
  void ParseJson(data::JsonNode node) { node.read("lstUserInfo", ladderRankerList); }
};
