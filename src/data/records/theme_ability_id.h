// The numbers by which the abilities and toys of a theme are known: 213 is the third step of kind 1 in season 2.
#pragma once

#include <cstdint>

constexpr int32_t themeAbilitySeason(int32_t abilityId) { return abilityId / 100; }
constexpr int32_t themeAbilityKind(int32_t abilityId) { return abilityId % 100 / 10; }
constexpr int32_t themeAbilityStep(int32_t abilityId) { return abilityId % 10; }
