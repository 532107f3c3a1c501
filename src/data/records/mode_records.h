// Story, trial and mini-game progress.
#pragma once

#include "data/records/codec.h"
#include "data/records/define.h"
#include "data/records/season_schedules.h"

struct USER_STORYMODE_INFO {
  int64_t seq = 0;
  int32_t mainPhase = 0;
  int32_t subPhase = 0;
  void fields(auto&& f) { FIELDS(seq, mainPhase, subPhase); }
};

struct USER_TRIAL_INFO {
  int32_t _season = 0;
  int32_t _clearStage = 0;
  int32_t _rewardStage = 0;
  int32_t _presetId = 0;
  std::array<int32_t, 3> _selectBuffs{};
  std::array<int32_t, 16> _rewardBuffList{};
  int64_t _resetTime = 0;
  void fields(auto&& f) {
    FIELDS(_season, _clearStage, _rewardStage, _presetId, _selectBuffs, _rewardBuffList, _resetTime);
  }
};

struct Define::TRIAL_SCHEDULE : MATCHING_CARD_SCHEDULE {};

// One game of penalty kicks.
struct MINIGAME_PENALTY {
  std::array<int32_t, 3> m_character_grade{};
  std::array<bool, 9> m_goal_or_not{};
  std::array<bool, 9> m_box_or_not{};
  std::array<int32_t, 9> m_rand_score{};
  void fields(auto&& f) { FIELDS(m_character_grade, m_goal_or_not, m_box_or_not, m_rand_score); }
};

struct USER_MINIGAME_INFO {
  int64_t chargePlayTime = 0;
  void fields(auto&& f) { FIELDS(chargePlayTime); }
};
