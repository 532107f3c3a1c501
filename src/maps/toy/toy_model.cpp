/*
 * Keeps ToyModel in step with the server: the handlers store the viewer's slots and the toys on
 * the blocks, and follow() counts their turns. Around each P_GC_GIVE_TURN there are two steps:
 * turns missed since the last one heard come off before it, and one turn of the player who is now
 * to move comes off after it. Level changes are raised as moments for the view.
 */
#include "maps/toy/toy_model.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "maps/shared/told_anew.h"
#include "match/core/ingame_main.h"
#include "match/core/map_model.h"
#include "match/core/theme_trait.h"
#include "net/messages/map_toys.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_turn.h"

using engine::Routine;

namespace {

constexpr int32_t nowhere = -1;  // the block of a toy that was used without one

Routine Deferred_GC_UPDATE_TOYS(ingame_main& main, P_GC_UPDATE_TOYS p) {
  // A watcher has no side whose slots could be picked, so _infos stays empty.
  if (main.IsWatcher()) co_return;
  std::vector<TOY_INFO> now = p.toyInfos()[main.GetIngameTeamType(main.ViewerID())];
  if (now.empty()) co_return;
  ToyModel& model = main.state<ToyModel>();
  now.resize(std::min(now.size(), model.UseRestrictions.size()));
  const std::vector<TOY_INFO> before = std::exchange(model._infos, now);
  // The first list finds nothing before it and so raises no moments.
  for (size_t slot = 0; slot < std::min(before.size(), now.size()); ++slot) {
    // The mess keeps its id and grows by _reinforceLevel, while other toys change their id with
    // their level: from 1001 to 1002 is up, the reverse is down.
    const auto grade = slot == ToyModel::messSlot ? &TOY_INFO::_reinforceLevel : &TOY_INFO::_id;
    if (before[slot].*grade != now[slot].*grade)
      main.moment(ToyLevelChanges{now[slot], before[slot].*grade < now[slot].*grade});
  }
}
const MatchHandler updateToys{Deferred_GC_UPDATE_TOYS};

Routine Deferred_GC_INSTALL_TOY(ingame_main& main, P_GC_INSTALL_TOY p) {
  constexpr int32_t MACT_TOY_INSTALL_UNLIMIT = 159;
  if (p.toyInfo._installBlockId == nowhere) co_return;
  BoardBlock& block = main.ExpectBlock(p.toyInfo._installBlockId);
  if (const auto* cap = tables().GetMapAbilityInfo(mapAbilityOf(main), MACT_TOY_INSTALL_UNLIMIT))
    block._ingameMapAbilityMaxTollValue = cap->conditionValue1;
  ToyModel& model = main.state<ToyModel>();
  model._installInfos[block.Id()] = p.toyInfo;
  // This toy's turns are already current, so the next change of turn must not take the missed ones
  // off again.
  if (isToldAnew(main)) model.toldAnew.insert(block.Id());
  co_return;
}
const MatchHandler install{Deferred_GC_INSTALL_TOY};

Routine Deferred_GC_UNINSTALL_TOY(ingame_main& main, P_GC_UNINSTALL_TOY p) {
  if (p.toyInfo._installBlockId == nowhere) co_return;
  main.state<ToyModel>()._installInfos.erase(main.ExpectBlock(p.toyInfo._installBlockId).Id());
  co_return;
}
const MatchHandler uninstall{Deferred_GC_UNINSTALL_TOY};

// Takes turns off the toys that this player has set up, but for those on the blocks `spared`, and forgets those that
// have none left.
void UpdateToyTurn(std::map<int32_t, TOY_INFO>& toys, int64_t playerID, int32_t turns,
                   const std::set<int32_t>& spared = {}) {
  for (auto entry = toys.begin(); entry != toys.end();) {
    TOY_INFO& toy = entry->second;
    // A toy that arrives with no turns left is not counted, and so it is not forgotten here
    // either.
    const bool isCounted =
        toy._installPlayerId == playerID && toy._remainTurn >= 1 && !spared.contains(entry->first);
    // Two turns left and three to take off give 0, and the toy is erased.
    if (isCounted) toy._remainTurn = std::max(toy._remainTurn - turns, 0);
    // Erasing invalidates the iterator, so the loop goes on from the one that erase returns.
    entry = isCounted && toy._remainTurn == 0 ? toys.erase(entry) : std::next(entry);
  }
}

void follow(ingame_main& main) {
  main.after<P_GC_SKILL_STATE>(main, [&main](const P_GC_SKILL_STATE& p) {
    if (!main.IsLocalPlayer(p.playerID)) return;
    main.state<ToyModel>().UseEnable = p.useGameMapItemRestriction;
    main.state<ToyModel>().UseRestrictions = p.useGameMapItemRestrictionList;
  });
  main.before<P_GC_GIVE_TURN>(main, [&main](const P_GC_GIVE_TURN& p) {
    ToyModel& model = main.state<ToyModel>();
    const HeardTurn now = HeardTurn::of(main, p), last = std::exchange(model.heardTurn, now);
    // Emptied as it is read, so a toy is spared for one change of turn only.
    const std::set<int32_t> toldAnew = std::exchange(model.toldAnew, {});
    for (const auto& player : main._players)
      UpdateToyTurn(model._installInfos, player->PlayerID(), missedTurns(main, last, now, *player), toldAnew);
  });
  main.after<P_GC_GIVE_TURN>(main, [&main](const P_GC_GIVE_TURN& p) {
    UpdateToyTurn(main.state<ToyModel>()._installInfos, p.toId, 1);
  });
  dropUntold<P_GC_INSTALL_TOY>(main, main.state<ToyModel>()._installInfos, [](const P_GC_INSTALL_TOY& p) {
    return std::array{p.toyInfo._installBlockId};
  });
}
const ThemeTrait<MapModel> model{{MAP_ABILITY_TYPE::MAT_TOY, MAP_ABILITY_TYPE::MAT_TOY_EX}, {follow}};

}  // namespace
