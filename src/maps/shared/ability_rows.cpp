/*
 * Finds the rows of the current map's ability by their condition type and reads the arguments of a
 * row's first command. Reading never fails: a missing argument becomes an empty text, and what is
 * no number becomes 0. `Mat4th_Ability` parses for itself, since it must tell an unreadable number
 * from 0.
 */
#include "maps/shared/ability_rows.h"

#include "data/tables/data_manager.h"
#include "match/core/ingame_main.h"
#include "match/core/last_rounds.h"
#include "match/core/theme_trait.h"

// The pointers lead into the tables and own nothing, so they must not be kept beyond the rows
// there.
std::vector<const MAP_ABILITY_INFO*> abilityRows(const ingame_main& main, int32_t conditionType) {
  std::vector<const MAP_ABILITY_INFO*> rows;
  for (const auto& row : tables().GetMapAbilityInfoList(mapAbilityOf(main)))
    if (row.conditionType == conditionType) rows.push_back(&row);
  return rows;
}

int32_t mapSeason(const ingame_main& main) { return tables().GetMapSeason(main.MapLogicInfo().mapID); }

std::string argumentOf(const MAP_ABILITY_INFO& row, size_t index) {
  return row.scriptList.empty() || index >= row.scriptList[0].args.size() ? ""
                                                                          : row.scriptList[0].args[index];
}

double realArgument(const MAP_ABILITY_INFO& row, size_t index) {
  return data::real(argumentOf(row, index)).value_or(0);
}

// Clamped before the cast, as casting a double outside the range of int32_t is undefined. The
// fraction is dropped: 2.9 gives 2.
int32_t wholeArgument(const MAP_ABILITY_INFO& row, size_t index) {
  return static_cast<int32_t>(std::clamp<double>(realArgument(row, index), INT32_MIN, INT32_MAX));
}

bool isPowerUnlimited(const ingame_main& main) { return areLastRounds(main, MACT_UNLIMITED_POWER); }

Mat4th_Ability::Mat4th_Ability(const ingame_main& main) {
  constexpr int32_t MACT_ARRIVE_AT_BLOCK_SHOW_TAROT = 53;
  if (mapAbilityOf(main) == 0) return;
  const auto rows = abilityRows(main, MACT_ARRIVE_AT_BLOCK_SHOW_TAROT);
  if (rows.empty()) return;
  const auto phase = data::integer(argumentOf(*rows[0], 0)), count = data::integer(argumentOf(*rows[0], 1));
  // Both numbers are set or neither, so a half-readable row leaves `isSet` false.
  if (phase && count) {
    tarotExecuteMapPhase = *phase;
    tarotExecuteSignBuffCount = *count;
  }
}
