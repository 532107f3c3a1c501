// Guilds, as the guild service sends them.
#pragma once

#include <array>

#include "data/records/define.h"
#include "data/records/json_node.h"

struct UserInfo;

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
  using GUILD_USER_GRADE = Define::GUILD_USER_GRADE;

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
  // This and the next are sent only for players who were looked up or rank in the raid.
  int32_t detail_info_type = 0;
  bool friend_search_flag = false;
  int64_t raidRank = 0;
  int64_t raidPoint = 0;
  std::string guidName;  // the guild of somebody who ranks in the raid

  void ParseJson(data::JsonNode node);
  void ParseRaidUserInfo(data::JsonNode node);  // from the raid's damage ranking
  void ParseUserInfo(const UserInfo& user);     // from the friend service
};

// The week of guild matches. Matches can be played in up to four windows of it.
struct GuildWeekRankInfo {
  struct Window {
    // Seconds since the week began; -1 ends the list. Without windows the whole week is open.
    int32_t start = 0;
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

// The best guilds, and those around the player's own; the best first.
struct GuildRankInfo {
  std::vector<GuildInfo> _lstTopRank, _lstMyRankAround;
  void ParseJson(data::JsonNode node);
};

struct GuildHistoryInfo {
  using GUILD_HISTORY_TYPE = Define::GUILD_HISTORY_TYPE;

  int32_t type = 0;  // GUILD_HISTORY_TYPE
  int64_t dateTime = 0;
  int64_t userKey = 0;
  std::string guildname;
  std::string nickname;
  std::string kickerNickName;  // empty when the administration did it
  std::string loseguildname;
  int64_t vey = 0;
  int32_t stampLevel = 0;
  int32_t shopLevel = 0;
  int32_t emblemID = 0;     // of a dispatch: its schedule
  int64_t emblemLevel = 0;  // of a dispatch: when it was sent
  int32_t guildLevel = 0;
  std::string mercenaryName;
  int32_t skinID = 0;
  void ParseJson(data::JsonNode node);
};

struct GuildBoardInfo {
  int64_t userKey = 0;  // the author
  std::string comment;
  int64_t dateTime = 0;
  void ParseJson(data::JsonNode node);
};

// How many members stamped their attendance on that day.
struct GuildStampInfo {
  int64_t standard_stamp_time = 0;
  int32_t count = 0;
  void ParseJson(data::JsonNode node);
};

struct GuildRaidContributionInfo {
  int64_t userKey = 0;
  int32_t rank = 0;
  int64_t rankpoint = 0;
  void ParseJson(data::JsonNode node);
};

// What somebody who ranks in the raid fought with.
struct GuildRaidRankerUseEquipInfo {
  int64_t accountSeq = 0;
  int32_t characterID = 0;
  int32_t diceID = 0;
  std::array<int32_t, 9> skillID{};
  std::array<int32_t, 8> goodsID{};
  void ParseJson(data::JsonNode node);
};
