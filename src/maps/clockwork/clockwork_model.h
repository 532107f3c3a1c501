// Players occupy the mats in the middle of the board. Who holds those of a tower gains its weapon, and may
// use one before rolling. main.state<ClockworkModel>()
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <vector>

#include "data/records/theme_ability_id.h"

struct ClockworkModel {
  struct Slot {
    int32_t abilityId = 0, count = 0;
  };
  // Each list is indexed by Define::CLOCKWORK_ABILITY_TYPE.
  std::vector<int32_t> _clockworkAbility;  // the weapons in play; empty until the server tells
  std::map<int64_t, std::array<Slot, 4>> _ownClockWorkAbility;  // of each player at this device
  std::array<int32_t, 4> UseState{};                            // why the viewer may not use it; 0: allowed

  std::map<int32_t, int64_t> _ownMatBlocks;  // -1: nobody's again

  static constexpr std::array icons{"clockwork/shoe", "ingame/icon_sword_8th", "ingame/icon_wand_8th",
                                    "ingame/icon_sword_wand_8th"};  // by kind
  static int32_t kindOf(int32_t abilityId) { return themeAbilityKind(abilityId); }
};
