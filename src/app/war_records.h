// The national war as the middleware tells of it.
#pragma once

#include "data/records/league_records.h"
#include "data/records/war_constants.h"
#include "net/web/middleware.h"

struct war_season_info {
  int32_t season_id = 0;
  // As they were written: nothing depends on them, so one that is no date must not cost the season.
  std::string start_date, end_date;
  war_state::Type state = war_state::na;
  void fields(auto&& f) { FIELDS(season_id, start_date, end_date, state); }
};

// One of the two sides of the war, with the player who represents it.
struct war_match_nation {
  int32_t season_id = 0;
  war_group::Type group_id = war_group::A;
  bool win_or_lose = false;
  std::string nickName;
  std::string guildName;
  void fields(auto&& f) { FIELDS(season_id, group_id, win_or_lose, nickName, guildName); }
  std::string to_string() const;
};

struct war_reward {
  war_reward_type::Type reward_type = war_reward_type::rank_reward;
  bool win_lose = false;  // true: a reward for the winning side
  int32_t value = 0;      // the rank, the number of wins, or in a faction battle the points that earn it
  int32_t item_type = 0;
  int32_t item_id = 0;
  int64_t item_value = 0;
  std::string sender;
  std::string title;
  void fields(auto&& f) {
    FIELDS(reward_type, win_lose, value, item_type, item_id, item_value, sender, title);
  }
  std::string to_string() const;
};

// The card that a side plays with until it has played more than `play_count` matches.
struct war_skill_card {
  int32_t skill_card_id = 0;
  int32_t play_count = 0;
  int32_t fb_point_skill_card_id = 0;  // the card's id in a faction battle
  void fields(auto&& f) { FIELDS(skill_card_id, play_count, fb_point_skill_card_id); }
};

struct war_play_count {
  int32_t season_id = 0;
  war_group::Type group_id = war_group::A;
  int32_t count = 0;
  void fields(auto&& f) { FIELDS(season_id, group_id, count); }
};

struct war_group_record {
  war_group::Type group_id = war_group::A;
  int32_t win_count = 0;
  bool win = false;
  void fields(auto&& f) { FIELDS(group_id, win_count, win); }
};

struct war_user_record {
  int32_t season_id = 0;
  int64_t user_seq = 0;
  int32_t group_id = 0;
  int32_t ranking = 0;
  int32_t win = 0;
  int32_t lose = -1;  // matches lost; -1 until the player has taken part
  int32_t giveup = 0;
  void fields(auto&& f) { FIELDS(season_id, user_seq, group_id, ranking, win, lose, giveup); }
};

struct war_user_detail : war_user_record, ranked_user_profile {
  war_user_detail() { lose = 0; }
  int32_t pin = 0;
  void fields(auto&& f) {
    war_user_record::fields(f);
    ranked_user_profile::fields(f);
    FIELDS(pin);
  }
  std::string to_string() const;
};

// --- replies

struct rep_war_info : rep_base {
  std::map<war_state::Type, middleware::DateTime> time_table;  // when each begins
  war_season_info season_info;
  std::vector<war_match_nation> match_groups;
  std::vector<war_reward> rewards;
  std::vector<war_skill_card> skill_cards;
  std::map<war_config_key::Type, std::string> config;
  war_group::Type my_group_id = war_group::A;
  std::string playMode;  // the number of a war_mode
  void fields(auto&& f) {
    rep_base::fields(f);
    FIELDS(time_table, season_info, match_groups, rewards, skill_cards, config, my_group_id, playMode);
  }
};

struct rep_war_record : rep_base {
  int32_t myLose = 0;
  war_user_record my_ranking;
  std::vector<war_user_detail> user_ranking;
  std::vector<war_group_record> group_record;
  int32_t giveup = 0;
  war_user_restrict_record restrict_record;
  void fields(auto&& f) {
    rep_base::fields(f);
    FIELDS(myLose, my_ranking, user_ranking, group_record, giveup, restrict_record);
  }
};

struct rep_war_play_count : rep_base {
  std::vector<war_play_count> play_counts;
  void fields(auto&& f) {
    rep_base::fields(f);
    FIELDS(play_counts);
  }
};

struct rep_war_restrict : rep_base {
  war_user_restrict_record user_restrict_record;
  void fields(auto&& f) {
    rep_base::fields(f);
    FIELDS(user_restrict_record);
  }
};
