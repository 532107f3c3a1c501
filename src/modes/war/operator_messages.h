// With these an operator steers the middleware's war and league; the game itself sends none of them. Each
// carries the operator's key.
#pragma once

#include "app/war_records.h"

struct req_test_war_start {
  std::string auth_key;
  int32_t interval = 0;
  int32_t playMode = 0;  // a war_mode
  void fields(auto&& f) { FIELDS(auth_key, interval, playMode); }
};
struct rep_test_war_start : rep_base {
  std::map<war_state::Type, middleware::DateTime> time_table;
  void fields(auto&& f) {
    rep_base::fields(f);
    FIELDS(time_table);
  }
};

struct req_war_stop {
  std::string auth_key;
  void fields(auto&& f) { FIELDS(auth_key); }
};
struct rep_war_stop : rep_base {};

struct req_war_next_step {
  std::string auth_key;
  void fields(auto&& f) { FIELDS(auth_key); }
};
struct rep_war_next_step : rep_base {};

struct req_war_megaphone {
  std::string auth_key;
  middleware::MEGAPHONE_TYPE::Type type = middleware::MEGAPHONE_TYPE::COMMON;
  void fields(auto&& f) { FIELDS(auth_key, type); }
};
struct rep_war_megaphone : rep_base {};

struct req_change_interleague_ranking_resolution {
  std::string key;
  bool normal_or_turbo = false;
  void fields(auto&& f) { FIELDS(key, normal_or_turbo); }
};

// When each state of a war begins, as texts.
struct war_schedule {
  std::string ready, start, wait, calc, open, final;
  int32_t playMode = 0;
  void fields(auto&& f) { FIELDS(ready, start, wait, calc, open, final, playMode); }
  std::string to_string() const;
};
