// Interleague and national war, as the game server and the web service both tell them.
#pragma once

#include "data/records/codec.h"

struct interleague_info {
  int32_t id = 0;
  int32_t state = 0;
  int64_t start_time = 0;
  int64_t end_time = 0;
  int64_t calc_time = 0;
  int32_t calc_period = 0;
  void fields(auto&& f) { FIELDS(id, state, start_time, end_time, calc_time, calc_period); }
};

struct interleague_nation_ranking {
  int32_t rank = 0;
  int32_t league_id = 0;
  int32_t nation = 0;  // a nation_code
  int32_t game_count = 0;
  int32_t total_win = 0;
  int32_t total_lose = 0;
  float win_rate = 0;
  int32_t fluctuation = 0;  // of the rank, since the last ranking
  void fields(auto&& f) {
    FIELDS(rank, league_id, nation, game_count, total_win, total_lose, win_rate, fluctuation);
  }
};

// The profile that the web service sends with a ranked player's place.
struct ranked_user_profile {
  int64_t userkey = 0;
  std::string nickname;
  int64_t exp = 0;
  std::string picture_url;
  int32_t picture_reject_flag = 0;
  double logout_time = 0;
  double login_time = 0;
  int32_t mcc = 0;
  std::string week_rankname;
  int64_t week_rankpoint = 0;
  int32_t iteminfo_char_ID = 0;
  int32_t grade = 0;
  int64_t charexp = 0;
  int32_t title_ID = 0;
  int64_t guildseq = 0;
  std::string guildname;
  int32_t sex = 0;
  int32_t detail_info_type = 0;
  int32_t friend_search_flag = 0;
  int64_t vip_exp = 0;
  int32_t lang_type = 0;
  void fields(auto&& f) {
    FIELDS(userkey, nickname, exp, picture_url, picture_reject_flag, logout_time, login_time, mcc,
           week_rankname, week_rankpoint, iteminfo_char_ID, grade, charexp, title_ID, guildseq, guildname,
           sex, detail_info_type, friend_search_flag, vip_exp, lang_type);
  }
};

// The restrictions that a player has chosen for a season of the national war. The numbered ones are ids
// of buffs; 0 or less is none.
struct war_user_restrict_record {
  int32_t season_id = 0;
  int64_t user_seq = 0;
  int32_t restrict_hardcore = 0;
  int32_t restrict_1 = 0;
  int32_t restrict_2 = 0;
  int32_t restrict_3 = 0;
  void fields(auto&& f) {
    FIELDS(season_id, user_seq, restrict_hardcore, restrict_1, restrict_2, restrict_3);
  }
};
