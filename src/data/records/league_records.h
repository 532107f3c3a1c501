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

// What a player has chosen to do without in a season of the national war. The three restrictions are ids of
// buffs; 0 or less is none.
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
