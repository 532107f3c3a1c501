#include "maps/clockwork/clockwork_model.h"

#include "data/records/effect_types.h"
#include "match/core/held_cards.h"
#include "match/core/ingame_main.h"
#include "match/core/map_model.h"
#include "match/core/theme_trait.h"
#include "net/messages/map_items.h"
#include "net/messages/match_turn.h"

using engine::Routine;

namespace {

Routine Deferred_GC_UPDATE_CLOCKWORK_INFO(ingame_main& main, P_GC_UPDATE_CLOCKWORK_INFO p) {
  main.state<ClockworkModel>()._clockworkAbility.assign(p.clockworkAbilityIds.begin(),
                                                        p.clockworkAbilityIds.end());
  co_await engine::nextFrame();
}
const MatchHandler clockworkInfo{Deferred_GC_UPDATE_CLOCKWORK_INFO};

Routine Deferred_GC_UPDATE_MAT_INFO(ingame_main& main, P_GC_UPDATE_MAT_INFO p) {
  for (size_t i = 0; i < p.matId.size(); ++i)
    if (p.matId[i] >= 0) main.state<ClockworkModel>()._ownMatBlocks[p.matId[i]] = p.matOwnerId[i];
  co_return;
}
const MatchHandler matInfo{Deferred_GC_UPDATE_MAT_INFO};

Routine Deferred_GC_UPDATE_MAT_ABILITY(ingame_main& main, P_GC_UPDATE_MAT_ABILITY p) {
  ClockworkModel& model = main.state<ClockworkModel>();
  model.UseState.fill(SKILL_USE_RESTRICTIONS_TYPE::SUT_ALEADY_USE_SKILL);
  for (const MAT_ABILITY_DATA& told : p.matAbilityData) {
    if (!main.IsLocalPlayer(told.playerId)) continue;
    for (size_t i = 0; ClockworkModel::Slot & slot : model._ownClockWorkAbility[told.playerId]) {
      slot = {told.abilityIds[i], told.abilityIdCount[i]};
      ++i;
    }
    if (told.playerId == main.ViewerID()) model.UseState = told.useSRescrict;
  }
  co_return;
}
const MatchHandler matAbility{Deferred_GC_UPDATE_MAT_ABILITY};

void follow(ingame_main& main) {
  main.after<P_GC_GIVE_TURN>(main, [&main](const P_GC_GIVE_TURN& p) {
    main.state<ClockworkModel>().UseState = p.isEnableClockWork;
  });
}
const ThemeTrait<MapModel> model{{MAP_ABILITY_TYPE::MAT_8TH, MAP_ABILITY_TYPE::MAT_8TH_EX}, {follow}};

}  // namespace
