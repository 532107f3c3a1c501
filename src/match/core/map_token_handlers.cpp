// How many badges, tickets and freezes the players have on the maps that hand them out.
#include "match/core/ingame_main.h"
#include "net/messages/map_items.h"
#include "net/messages/map_school.h"

using engine::Routine;

namespace {

Routine Deferred_GC_USE_SCHOOL_BADGE(ingame_main& main, P_GC_USE_SCHOOL_BADGE p) {
  for (size_t i = 0; i < p.PlayerId.size(); ++i) {
    Player* const player = main.GetPlayer(p.PlayerId[i]);
    if (!player) continue;
    player->EnableSchoolBadgeCount = p.EnableCount[i];
    engine::notBuilt("UIMessageSchool.UpdateBadgeCount");  // with the slot's state
  }
  co_return;
}
const MatchHandler schoolBadge{Deferred_GC_USE_SCHOOL_BADGE};

}  // namespace
