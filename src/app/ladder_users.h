// The ladders as the friend service last listed them, and what a match has changed there for the player:
// ladderUsers().
#pragma once

#include <vector>

#include "core/game_state.h"
#include "data/records/web_user.h"

struct LadderUsers {
  int32_t _rankTotalpeople = 0;
  int32_t _myRank = 0;  // below 1: none
  int64_t _myPoint = 0;
  std::vector<UserInfo> _listNewbieLadderUser, _listLadderUser;

  struct Standing {
    int64_t rank = -1, peopleCount = -1, score = -1;
  };
  Standing HardcoreMaxRankInfo, HardcoreCurRankInfo;

  // --- news that the lobby tells once
  int32_t _endBatchPlayGrade = -1;  // the grade reached with the last placement match; -1: none
  bool _isChangeLadderGrade = false;
};
inline LadderUsers& ladderUsers() { return gameState<LadderUsers>(); }
