// What the messages about the maps' own rules change.
#include "match/core/ingame_main.h"
#include "net/messages/map_items.h"
#include "net/messages/match_abilities.h"

using engine::Routine;

Routine Deferred_GC_SET_MAP_ABILITY_GRADE(ingame_main& main, P_GC_SET_MAP_ABILITY_GRADE p) {
  Player* player = main.GetPlayer(p.targetPlayerID);
  if (!player) co_return;
  player->MapAbilityGrade = p.grade;
  player->mapAbilityGradeChanged(*player);
}
const MatchHandler mapAbilityGrade{Deferred_GC_SET_MAP_ABILITY_GRADE};
