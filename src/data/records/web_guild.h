// Guilds, as the guild service sends them.
#pragma once

#include <array>

#include "data/records/json_node.h"

struct GuildInfo {
  int64_t guild_seq = 0;
  std::string guildname;
  int64_t account_seq = 0;  // of the master
  std::string nickname;
  int32_t user_count_cur = 0;
  int32_t user_count_max = 0;
  std::string notice;
  std::string about;
  bool join_flag = false;  // open to join requests
  int32_t mcc = 0;         // the country of its flag
  int64_t rank = 0;
  std::string week_rankname;  // the week in which it was ranked last
  int64_t week_rankpoint = 0;
  int64_t op_rankname = 0;
  int64_t op_rankpoint = 0;
  int64_t guild_exp = 0;
  int32_t prevRank = 0;
  int64_t prevRankScore = 0;
  int64_t inviteeventSeq = 0;  // of the invitation that named it
  int32_t equip_skin_id = 0;
  std::vector<int32_t> skin_id_list;
  int64_t guild_skin_reset_time = 0;
  int64_t raidRank = 0;
  int64_t raidPoint = 0;
  void ParseJson(data::JsonNode node);
};

struct GuildUserInfo {
  struct GUILD_USER_GRADE {
    enum Type : int32_t { GUILD_USER_MASTER, GUILD_USER_ADMIN, GUILD_USER_USER };
  };

  int64_t seq = 0;
  int64_t guild_seq = 0;
  int64_t account_seq = 0;
  std::string nickname;
  int32_t grade = 0;  // GUILD_USER_GRADE
  int64_t exp = 0;
  int64_t login_time = 0;
  int64_t logout_time = 0;
  std::string picture_url;
  bool picture_reject_flag = false;
  int32_t iteminfo_char_ID = 0;
  int32_t mcc = 0;
  int64_t stamp_time = 0;
  std::string week_rankname;
  int64_t week_rankpoint = 0;
  std::string reward_rankname;  // the week whose reward was taken last
  int64_t donate_point = 0;
  int64_t rank = 0;
  int64_t rank_point = 0;
  int64_t LadderPlayCnt = 0;
  int64_t op_rankname = 0;
  int64_t op_rankpoint = 0;
  int32_t sex = 0;
  int64_t vip_exp = 0;
  int64_t join_time = 0;
  bool participate_guild_game = false;
  int32_t guildCoin_donate_count = 0;
  int64_t guildCoin_donate_time = 0;
  int32_t guildExp_play_count = 0;
  int64_t guildExp_play_time = 0;
  int32_t pin = 0;
  int32_t charSkinID = 0;
  void ParseJson(data::JsonNode node);
};

// The week of guild matches: its span, and up to four windows in it.
struct GuildWeekRankInfo {
  struct Window {
    int32_t start = 0;  // seconds of the week; -1 ends the list, and alone leaves the whole span open
    int32_t end = 0;
    void ParseJson(data::JsonNode node);
  };

  int32_t totalRankerCount = 0;
  int64_t thisWeekStartTime = 0;
  int64_t thisWeekEndTime = 0;
  int64_t nextWeekStartTime = 0;
  std::string curRankName;
  int64_t curOpRankName = 0;
  int64_t nextOpRankName = 0;
  int32_t rewardHour = 0;
  std::array<Window, 4> matchableSeconds;
  void ParseJson(data::JsonNode node);
};
