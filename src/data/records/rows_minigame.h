// Mini-games and their rewards.
#pragma once

#include "data/records/codec.h"
#include "data/records/converted.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

struct MinigameGradeToHP {
  static constexpr data::Table table{8, "minigame_character_hp"};
  int32_t grade = 0;
  int32_t hp = 0;
  void fields(auto&& f) { FIELDS(grade, hp); }
};

struct MinigameBlock {
  static constexpr data::Table table{68, "minigame_blocks"};
  int32_t id = 0;
  data::Text<64> spriteKey;
  std::string SpriteName() const;  // the text of that key
  void fields(auto&& f) { FIELDS(id, spriteKey); }
};

struct MinigamePreset {
  static constexpr data::Table table{76, "minigame_block_preset"};
  int32_t id = 0;
  data::IntList<64> blockList;
  int32_t step_limit = 0;
  int32_t ratio = 0;
  void fields(auto&& f) { FIELDS(id, blockList, step_limit, ratio); }
};

struct MinigameItem {
  static constexpr data::Table table{144, "minigame_item"};
  int32_t id = 0;
  int32_t minStep = 0;
  int32_t maxStep = 0;
  data::Widened count;
  data::Text<128> spriteName;
  void fields(auto&& f) { FIELDS(id, minStep, maxStep, count, spriteName); }
};

struct MinigameDisplayReward {
  static constexpr data::Table table{164, "minigame_display_reward"};
  data::Text<128> sprite;
  int32_t order = 0;
  data::Text<32> name;
  void fields(auto&& f) { FIELDS(sprite, order, name); }
};

struct MinigameRewardBox {
  static constexpr data::Table table{132, "minigame_reward_box"};
  int32_t grade = 0;
  data::Text<128> path;
  void fields(auto&& f) { FIELDS(grade, path); }
};

struct MinigameSetting {
  static constexpr data::Table table{12, "minigame_setting"};
  int32_t refreshTime = 0;
  int32_t maxPlayCount = 0;
  int32_t chargePlayCountTime = 0;
  void fields(auto&& f) { FIELDS(refreshTime, maxPlayCount, chargePlayCountTime); }
};

struct MINIGAME_FINAL_REWARD_INFO {
  static constexpr data::Table table{84, "minigame_final_reward_{0}"};
  int32_t limitFinalStep = 0;
  REWARD_ITEM_INFO rewardItem;
  void fields(auto&& f) { FIELDS(limitFinalStep, rewardItem); }
};

struct MINIGAME_PENALTY_REWARD {
  static constexpr data::Table table{88, "penalty_reward"};
  int32_t day_of_week = 0;
  int32_t score = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  void fields(auto&& f) { FIELDS(day_of_week, score, rewardItemInfo); }
};

struct MINIGAME_PENALTY_SCORE {
  static constexpr data::Table table{20, "Penalty_Score"};
  int32_t chracter_grade = 0;
  int32_t score = 0;
  int32_t combo_score = 0;
  int32_t rand_min_score = 0;
  int32_t rand_max_score = 0;
  void fields(auto&& f) { FIELDS(chracter_grade, score, combo_score, rand_min_score, rand_max_score); }
};

struct RPS_CONST_INFO {
  static constexpr data::Table table{20, "rps_const"};
  int64_t _time = 0;
  int32_t _count = 0;
  int64_t _reset = 0;
  void fields(auto&& f) { FIELDS(_time, _count, _reset); }
};

struct RPS_REWARD_INFO {
  static constexpr data::Table table{84, "rps_reward"};
  int32_t _id = 0;
  REWARD_ITEM_INFO _rewardInfo;
  void fields(auto&& f) { FIELDS(_id, _rewardInfo); }
};

// The reward for `_winCount` wins in a row.
struct RPS_BONUS_INFO {
  static constexpr data::Table table{88, "rps_bonus"};
  int32_t _id = 0;
  int32_t _winCount = 0;
  REWARD_ITEM_INFO _rewardInfo;
  void fields(auto&& f) { FIELDS(_id, _winCount, _rewardInfo); }
};

struct UPDOWN_REWARD_INFO {
  static constexpr data::Table table{216, "updown_reward"};
  enum Kind : int32_t { forWins, forFewAttempts };
  int32_t _rewardType = 0;  // a Kind
  int32_t _successTimes = 0;
  REWARD_ITEM_INFO _rewardItemInfo;
  void fields(auto&& f) {
    FIELDS(_rewardType, _successTimes, _rewardItemInfo);
    data::skip<128>(f);
  }
};
