#include "maps/drx/drx_model.h"

#include "data/records/effect_types.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "maps/shared/map_phase.h"
#include "match/core/theme_trait.h"
#include "net/messages/map_dive.h"
#include "net/messages/map_raid.h"

using engine::Routine;

RageThresholds RageStepValues(const ingame_main& main) {
  constexpr int32_t MACT_DRX_RAGE_STEP_VALUE = 181, never = 100;
  const auto* row = DataManager::get().GetMapAbilityInfo(mapAbilityOf(main), MACT_DRX_RAGE_STEP_VALUE);
  RageThresholds thresholds;
  for (size_t step = 0; step < thresholds.size(); ++step) {
    const auto told = data::integer(row ? argumentOf(*row, step) : "");
    if (!told) engine::logErrorOnce("the map lacks a threshold of rage");
    thresholds[step] = told.value_or(never);
  }
  return thresholds;
}

int32_t seasonOf(const ingame_main& main) { return mapAbilityOf(main) == MAP_ABILITY_TYPE::MAT_DRX ? 1 : 2; }

namespace {

template <class Message>
Routine takeCounts(ingame_main& main, Message p) {
  if (main.IsLocalPlayer(p.playerID)) main.state<DrXModel>().RestAreaItemCount = p.restAreaItemType;
  co_return;
}
const MatchHandler getItem{takeCounts<P_GC_GET_REST_AREA_ITEM>}, useItem{takeCounts<P_GC_USE_REST_AREA_ITEM>};

Routine Deferred_GC_UPDATE_RAGE_GAUGE(ingame_main& main, P_GC_UPDATE_RAGE_GAUGE p) {
  DrXModel& model = main.state<DrXModel>();
  model.RageGauges = p.rageGauges;
  model.CurApplyTeam = p.curApplyTeam;
  if (p.curRageStep < DrX::RageStep_1 || p.curRageStep > DrX::RageNone)
    co_return engine::logError("there is no step of rage " + std::to_string(p.curRageStep));
  model.RageStep = p.curRageStep;
}
const MatchHandler updateRage{Deferred_GC_UPDATE_RAGE_GAUGE};

}  // namespace
