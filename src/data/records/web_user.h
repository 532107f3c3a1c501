// Another player, as the friend, ranking and guild services describe them.
#pragma once

#include "data/records/json_node.h"
#include "data/records/research_records.h"

struct LadderRankInfo;
struct USER_GAME_RECORD;
struct USER_INFO;

struct UserInfo {
  int32_t _userkey32 = 0;
  int64_t _userkey64 = 0;  // the account number
  std::string nickname;
  int64_t exp = 0;
  bool picture_reject_flag = false;
  std::string picture_url;
  int32_t iteminfo_char_ID = 0;
  int32_t grade = 0;  // of the character, in ladder lists the ladder grade
  int64_t charexp = 0;
  int32_t rank = 0;
  int64_t rankpoint = 0;
  int32_t mcc = 0;
  int64_t guildseq = 0;
  std::string guildname;
  int32_t sex = 0;  // Define::SEX_TYPE
  int64_t vip_exp = 0;
  int32_t detail_info_type = 0;  // Define::DETAIL_INFO_TYPE
  bool friend_search_flag = false;
  int64_t logout_time = 0;
  int64_t login_time = 0;
  int64_t lastSendGPTime = 0;
  int64_t score = 0;
  bool received = false;  // a gift point from this player waits to be collected
  std::vector<USER_RESEARCH_NOTE_INFO> user_notes;
  int32_t LadderPlayCnt = 0;
  int32_t LadderType = 0;
  int32_t RewardLadderRank = 0;
  int32_t RewardLadderType = 0;
  int32_t RewardLadderGrade = 0;
  int32_t RewardLadderSeason = 0;
  int32_t RewardLadderRound = 0;
  int32_t LadderGrade = 0;
  int64_t subscribe_limittime = -1;
  int32_t pin = 0;

  UserInfo() = default;
  explicit UserInfo(const USER_INFO& account);
  // The owner's own entry in the ladder's list.
  static UserInfo CreateLadderOwner(const USER_INFO& owner, const USER_GAME_RECORD& record, int64_t vipExp,
                                    const LadderRankInfo& ladder);
  void ParseJson(data::JsonNode node);

  int64_t userkey() const { return _userkey64; }
  void userkey(int64_t key) {
    _userkey64 = key;
    _userkey32 = static_cast<int32_t>(key);
  }
  int64_t lastConnectTime() const { return std::max(login_time, logout_time); }
};
