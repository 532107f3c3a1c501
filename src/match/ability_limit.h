// The limit in a map's ability: teams have one of their own.
#pragma once

#include <cstdint>

struct MAP_ABILITY_INFO;

int32_t limitOf(const MAP_ABILITY_INFO& row);  // conditionValue1, in teams conditionValue2
