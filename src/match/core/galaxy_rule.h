// A rule for the whole match that the server may choose for a room.
#pragma once

#include <cstdint>

// clang-format off
enum class EGalaxy : int32_t {
  None, Default, InfinityBetting, Prison, Loan, ColorMonopoly, SkillCardAcceleration, GoodsProb, DiceControl,
  DisturbDiceDouble, GetEmptyBlock, GetEmptyBlock_DiceControl, AntiShield, Greenbelt, DuraSeal, Minimalist,
  NoneStealer, TimeStop, Max
};
// clang-format on

bool IsGalaxy(EGalaxy galaxy);  // never for one that the tables do not know
