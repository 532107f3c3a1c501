// The rows of the map's abilities, and what their arguments say.
#pragma once

#include <string>
#include <vector>

#include "data/records/rows_map.h"
#include "match/ability_limit.h"

class ingame_main;

constexpr int32_t MACT_UNLIMITED_POWER = 30, MACT_START_GAME = 32;

std::vector<const MAP_ABILITY_INFO*> abilityRows(const ingame_main& main, int32_t conditionType);
int32_t mapSeason(const ingame_main& main);  // from 1; 0 for a map without seasons

// --- the arguments of the row's first command
std::string argumentOf(const MAP_ABILITY_INFO& row, size_t index);  // empty where it has none
// 0 where it has no such number.
double realArgument(const MAP_ABILITY_INFO& row, size_t index);
int32_t wholeArgument(const MAP_ABILITY_INFO& row, size_t index);

// Whether the last rounds have begun, in which the map's unlimited power is on. Never on a map without it.
bool isPowerUnlimited(const ingame_main& main);

// On a map whose cities collect signs: from which phase on, and with how many of them, a city draws a tarot.
struct Mat4th_Ability {
  explicit Mat4th_Ability(const ingame_main& main);
  bool isSet() const { return tarotExecuteSignBuffCount != -1; }
  bool isFull(double signs) const { return isSet() && signs >= tarotExecuteSignBuffCount; }

  int32_t tarotExecuteMapPhase = -1, tarotExecuteSignBuffCount = -1;
};
