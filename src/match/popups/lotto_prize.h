// What the lottery's block pays: a share, in percent, of the money with which everybody starts.
#pragma once

#include "app/game_global.h"
#include "match/core/ingame_main.h"
#include "rules/board/rounding.h"

inline int64_t lottoPrize(const ingame_main& main) {
  const int64_t hundredfold = global().RoomInfo.roomGameStart * main.MapLogicInfo().lottoReward;
  return util::GetMoneyFromDoubleType(static_cast<double>(hundredfold) * 0.01);
}
