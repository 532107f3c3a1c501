// What the server has told of Dr. X and of the rest areas' items: main.state<DrXModel>().
#pragma once

#include <array>
#include <cstdint>

#include "data/records/rows_map.h"
#include "match/core/missed_turns.h"

class ingame_main;

struct DrX {
  enum RestAreaItem : int32_t { freezesRage, doublesRage, MaxRestAreaItem = 4 };
  enum RageStep : int32_t { RageStep_1, RageStep_2, RageStep_3, RageNone };
  enum Side : size_t { red, blue };
};

struct DrXModel {
  using PerItem = std::array<int32_t, DrX::MaxRestAreaItem>;

  // The items of who plays at this device; -1 until the server has told them.
  PerItem RestAreaItemCount{-1, -1, -1, -1}, RestAreaItemRestrictions{-1, -1, -1, -1};
  int32_t EnableUseState = -1;

  std::array<int32_t, 2> RageGauges{};  // in percent, by side
  int32_t CurApplyTeam = 0;             // a Define::TEAM_TYPE
  int32_t RageStep = DrX::RageNone;
  std::array<bool, 2> isFrozen{}, isDoubled{};  // by side

  BUFF_INFO buff;  // his own
  HeardTurn heardTurn;
};

struct DrXBuffChanges {};  // a moment

using RageThresholds = std::array<int32_t, DrX::RageNone>;  // in percent of the whole gauge
RageThresholds RageStepValues(const ingame_main& main);
int32_t seasonOf(const ingame_main& main);  // 1 or 2
// The number of his mood among those of both seasons, from 1; without rage 0.
constexpr int32_t moodOf(int32_t season, int32_t rageStep) {
  return rageStep == DrX::RageNone ? 0 : (season - 1) * DrX::RageNone + rageStep + 1;
}
