// Brackets for tests.
#pragma once

#include "app/tournament_state.h"

// Three stages of ten minutes, five minutes apart; the semi-final began at `semiFinal`.
template <class Info>
Info threeStages(int64_t semiFinal) {
  Info info;
  info.maxPlayerCount = 8;
  info.maxStageCount = 3;
  for (int index = 0; index < 3; ++index) {
    info.timestampForStageBegin[index] = semiFinal + (1 - index) * 900;
    info.timestampForStageEnd[index] = info.timestampForStageBegin[index] + 600;
  }
  info.timestampForDoingMatchBegin = semiFinal - 1000;
  info.timestampForDoingMatchEnd = semiFinal + 1500;
  return info;
}
