/*
 * Keeps the state of the laboratory as the server reports it: rage, items, their restrictions and
 * Dr. X's buff. Messages of this map have handlers of their own, while those that every match gets
 * are picked up by listeners which follow() registers. When the buff is set or ends,
 * DrXBuffChanges is raised after the model has changed, so that whoever listens reads the new
 * value.
 */
#include "maps/drx/drx_model.h"

#include "data/records/define.h"
#include "data/records/effect_types.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "maps/shared/ability_rows.h"
#include "match/core/effect_script.h"
#include "match/core/ingame_main.h"
#include "match/core/map_figure.h"
#include "match/core/map_model.h"
#include "match/core/theme_trait.h"
#include "match/core/told_buff.h"
#include "net/messages/map_dive.h"
#include "net/messages/map_raid.h"
#include "net/messages/match_buffs.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"

using engine::Routine;

// Reads one threshold per step from the row's arguments. One that is missing or is no number
// becomes 100 and is logged, so the list always has its full length.
RageThresholds RageStepValues(const ingame_main& main) {
  constexpr int32_t MACT_DRX_RAGE_STEP_VALUE = 181, never = 100;
  const auto* row = tables().GetMapAbilityInfo(mapAbilityOf(main), MACT_DRX_RAGE_STEP_VALUE);
  RageThresholds thresholds;
  for (size_t step = 0; step < thresholds.size(); ++step) {
    const auto told = data::integer(row ? argumentOf(*row, step) : "");
    if (!told) engine::logErrorOnce("the map lacks a threshold of rage");
    thresholds[step] = told.value_or(never);
  }
  return thresholds;
}

// Any ability other than MAT_DRX counts as season 2.
int32_t seasonOf(const ingame_main& main) { return mapAbilityOf(main) == MAP_ABILITY_TYPE::MAT_DRX ? 1 : 2; }

namespace {

template <class Message>
Routine takeCounts(ingame_main& main, Message p) {
  // The message brings the full counts, which replace the old ones; those of other players are
  // ignored.
  if (main.IsLocalPlayer(p.playerID)) main.state<DrXModel>().RestAreaItemCount = p.restAreaItemType;
  co_return;
}
const MatchHandler getItem{takeCounts<P_GC_GET_REST_AREA_ITEM>}, useItem{takeCounts<P_GC_USE_REST_AREA_ITEM>};

Routine Deferred_GC_UPDATE_RAGE_GAUGE(ingame_main& main, P_GC_UPDATE_RAGE_GAUGE p) {
  DrXModel& model = main.state<DrXModel>();
  model.RageGauges = p.rageGauges;
  model.CurApplyTeam = p.curApplyTeam;
  // RageNone is a valid value here. With a step out of range the old one is kept, though the
  // gauges and the team have already been taken over.
  if (p.curRageStep < DrX::RageStep_1 || p.curRageStep > DrX::RageNone)
    co_return engine::logError("there is no step of rage " + std::to_string(p.curRageStep));
  model.RageStep = p.curRageStep;
}
const MatchHandler updateRage{Deferred_GC_UPDATE_RAGE_GAUGE};

// --- what every match is told

void restrictItems(ingame_main& main, const P_GC_SKILL_STATE& p) {
  if (!main.IsLocalPlayer(p.playerID)) return;
  main.state<DrXModel>().EnableUseState = p.useGameMapItemRestriction;
  main.state<DrXModel>().RestAreaItemRestrictions = p.useGameMapItemRestrictionList;
}

// With a team below 0 the item's effect ends for both.
void switchItem(ingame_main& main, const P_GC_EFFECT_SCRIPT& p) {
  using enum Define::EFFECT_SCRIPT_TYPE::Type;
  const bool isActive = p._effectType == DRX_ACTIVE_REST_AREA_ITEM;
  if (!isActive && p._effectType != DRX_DEACTIVE_REST_AREA_ITEM) return;
  const int32_t teamType = numberOf(p, 0), itemType = numberOf(p, 1);
  // Just these two items leave a lasting mark; any other leaves the model untouched.
  if (itemType != DrX::freezesRage && itemType != DrX::doublesRage) return;
  DrXModel& model = main.state<DrXModel>();
  // A reference to the model's own marks, so the lines below change them directly. Item
  // freezesRage with the red team and an activating command sets isFrozen for red alone.
  auto& bySide = itemType == DrX::freezesRage ? model.isFrozen : model.isDoubled;
  if (teamType < 0) bySide = {};
  if (teamType == Define::TEAM_TYPE::TEAM_RED) bySide[DrX::red] = isActive;
  if (teamType == Define::TEAM_TYPE::TEAM_BLUE) bySide[DrX::blue] = isActive;
}

void addBuff(ingame_main& main, const P_GC_ADD_BUFF_TO_CHAR& p) {
  // The same message serves the players' pieces, so those not meant for the map's figure are left
  // out.
  if (p.targetPlayerID != figureOfTheMap) return;
  const std::optional<BUFF_INFO> buff = buffOfPiece(p);
  if (!buff) return;
  main.state<DrXModel>().buff = *buff;
  // Starts the reckoning of countMissedTurns afresh for a buff that is told anew.
  if (isToldAnew(main)) main.state<DrXModel>().heardTurn = {};
  main.moment(DrXBuffChanges{});
}

void removeBuff(ingame_main& main, const P_GC_REMOVE_BUFF_FROM_CHAR& p) {
  if (p.targetPlayerID != figureOfTheMap) return;
  main.state<DrXModel>().buff = {};
  main.moment(DrXBuffChanges{});
}

// Nobody tells later of a buff that has ended meanwhile.
void countMissedTurns(ingame_main& main, const P_GC_GIVE_TURN& p) {
  DrXModel& model = main.state<DrXModel>();
  const int32_t missed = missedTurns(main, model.heardTurn, p);
  int32_t& turns = model.buff.remainTurnCount;
  // Endless buffs, with a count below 0, and a missing buff at 0 are left alone.
  if (missed < 1 || turns < 1) return;
  // With 3 turns left and 2 missed, 1 remains. With 2 left and 2 missed the buff is removed and
  // the change announced, so its alert goes too.
  turns = std::max(turns - missed, 0);
  if (turns > 0) return;
  model.buff = {};
  main.moment(DrXBuffChanges{});
}

void countDownBuff(ingame_main& main, const P_GC_GIVE_TURN& p) {
  int32_t& turns = main.state<DrXModel>().buff.remainTurnCount;  // below 0 it is endless
  // Takes off one turn when the turn passes from a known player to a different one. It stops at 0
  // and raises no moment; the presenter rewrites the number on its own.
  if (p.playerID != p.toId && main.GetPlayer(p.playerID) && turns > 0) --turns;
}

void follow(ingame_main& main) {
  main.after<P_GC_SKILL_STATE>(main, [&main](const P_GC_SKILL_STATE& p) { restrictItems(main, p); });
  main.after<P_GC_EFFECT_SCRIPT>(main, [&main](const P_GC_EFFECT_SCRIPT& p) { switchItem(main, p); });
  main.after<P_GC_ADD_BUFF_TO_CHAR>(main, [&main](const P_GC_ADD_BUFF_TO_CHAR& p) { addBuff(main, p); });
  main.after<P_GC_REMOVE_BUFF_FROM_CHAR>(
      main, [&main](const P_GC_REMOVE_BUFF_FROM_CHAR& p) { removeBuff(main, p); });
  // Missed turns come off before the message takes effect and the current one after it, so no turn
  // is counted by both.
  main.before<P_GC_GIVE_TURN>(main, [&main](const P_GC_GIVE_TURN& p) { countMissedTurns(main, p); });
  main.after<P_GC_GIVE_TURN>(main, [&main](const P_GC_GIVE_TURN& p) { countDownBuff(main, p); });
}
const ThemeTrait<MapModel> model{{MAP_ABILITY_TYPE::MAT_DRX, MAP_ABILITY_TYPE::MAT_DRX_EX}, {follow}};

}  // namespace
