// Each side gathers points with four guardians. The server offers one guardian's ability at a time, for that
// guardian's points, and names the next. main.state<GuardianModel>()
#pragma once

#include <array>
#include <cstdint>
#include <map>

#include "data/records/theme_ability_id.h"

class ingame_main;

struct GuardianModel {
  static constexpr int32_t guardians = 4;  // block_guardian::GUARDIAN_TYPE, from 1
  static constexpr int32_t maxStep = 3;    // of a guardian's fire

  int32_t currentAbilityId = 0, nextAbilityId = 0;                        // below 1: none
  std::map<int32_t, int32_t> _guardianBlockPoints;                        // by block
  std::map<int32_t, std::array<int32_t, guardians>> _userGuardianPoints;  // by seat, or by team
  int32_t _maxGuardianPoint = 0;

  static bool isGuardian(int64_t type) { return type >= 1 && type <= guardians; }
  static int32_t guardianOf(int32_t abilityId) { return themeAbilityKind(abilityId); }
  int32_t GetUserGuardianPoint(const ingame_main& main, int64_t playerID, int32_t guardianType) const;
  int32_t CalcGuardianPointLevel(int32_t points) const;  // 0: none, or beyond the last step
};
