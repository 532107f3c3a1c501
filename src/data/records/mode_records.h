// Story, trial and mini-game progress.
#pragma once

#include "data/records/codec.h"

struct USER_STORYMODE_INFO {
  int64_t seq = 0;
  int32_t mainPhase = 0;
  int32_t subPhase = 0;
  void fields(auto&& f) { FIELDS(seq, mainPhase, subPhase); }
};

// The two counts are Define.MAX_TRIAL_SELECT_BUFF_COUNT (3) and Define.MAX_TRIAL_STAGE_COUNT (16), static
// game-wide values that the constructor reads when it allocates the arrays; decoding reads as many values
// as the arrays hold.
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

// One penalty-kick game: the grades of the three characters (Define.MAX_MINIGAME_CHARACTER_COUNT) and, for
// each of the nine kicks (Define.MINIGAME_PENALTY_GAME_COUNT), whether it is a goal, whether it hits a box
// and its random score.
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
