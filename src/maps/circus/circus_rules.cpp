/*
 * Works out a circus's level and toll from the cities of all players who share its type, with the
 * steps and factors taken from the map's ability rows. The toll depends on the level, so both use
 * the same count.
 */
#include "maps/circus/circus_rules.h"

#include "maps/shared/ability_rows.h"
#include "match/core/block_filters.h"
#include "match/core/ingame_main.h"

namespace {
enum Condition : int32_t { MACT_CIRCUS_LEVEL = 74, MACT_CIRCUS_TOLL_VALUE = 75 };
}

int32_t CircusLevel(const ingame_main& main, BoardBlock::Type circusType) {
  int32_t cities = 0;
  for (const auto& player : main._players)
    if (GetCircusType(*player) == circusType)
      cities += main.GetOwnedBlockCount(player->PlayerID(), ingame_main::OWNED::CITIES, false);
  // The first row that the cities satisfy wins, so higher demands must come first: with rows 6 to
  // 3 and 3 to 2, five cities give level 2.
  for (const MAP_ABILITY_INFO* row : abilityRows(main, MACT_CIRCUS_LEVEL))
    if (wholeArgument(*row, 0) <= cities) return wholeArgument(*row, 1);
  return 1;
}

int64_t GetCircusToll(const ingame_main& main, BoardBlock::Type circusType) {
  int64_t sum = 0;
  for (const auto& block : main._blocks)
    if (isOwnedCity(*block) && GetCircusType(main.ExpectPlayer(block->Owner())) == circusType)
      sum += main.GetBlockCurrentToll(block.get());
  const int32_t level = CircusLevel(main, circusType);
  for (const MAP_ABILITY_INFO* row : abilityRows(main, MACT_CIRCUS_TOLL_VALUE))
    if (wholeArgument(*row, 0) == level)
      return static_cast<int64_t>(realArgument(*row, 1) * static_cast<double>(sum));
  engine::logErrorOnce("the circus has no toll for its level " + std::to_string(level));
  return 0;
}
