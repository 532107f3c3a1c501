/*
 * Keeps what the server tells of warps, scores and owned fields, and works out from the map's
 * tables which blocks make up a field and how many warps may be laid. The message handlers write
 * to one shared StarWarsModel, and changes to the warps are also announced as WarpChanges. At the
 * turn's change the mark of a used warp is lifted, and warps not told anew after a lost connection
 * are dropped.
 */
#include "maps/starwars/starwars_model.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "maps/shared/told_anew.h"
#include "match/core/ingame_main.h"
#include "match/core/map_model.h"
#include "match/core/theme_trait.h"
#include "match/team_colors.h"
#include "net/messages/map_space.h"
#include "net/messages/match_turn.h"

using engine::Routine;

std::vector<int32_t> StarWarsModel::blocksOf(const ingame_main& main, int32_t field) {
  constexpr int32_t MACT_STARWARS_BATTLE_FIELD = 161;
  constexpr std::array names{"east", "south", "west", "north"};
  const auto* row = tables().GetMapAbilityInfo(mapAbilityOf(main), MACT_STARWARS_BATTLE_FIELD);
  std::vector<int32_t> blocks;
  // The range check also guards the index into names below.
  if (!row || field < East || field > North) return blocks;
  for (const SKILL_SCRIPT& script : *row->scriptList) {
    if (script.name != names[field]) continue;
    // The colour groups are taken in the order 0, 2, 1, and the star lights come on in that same
    // order. An argument that is missing or isn't a number is left out.
    for (const size_t i : {0, 2, 1})
      if (const auto group = i < script.args.size() ? data::integer(script.args[i]) : std::nullopt)
        std::ranges::copy(main.GetColorGroup(*group), std::back_inserter(blocks));
  }
  return blocks;
}

int32_t StarWarsModel::WarpCount(const ingame_main& main) const {
  constexpr int32_t MACT_STARWARS_INSTALL_WARP_COUNT = 162, MACT_STARWARS_TEAM_INSTALL_WARP_COUNT = 163;
  // A count from the server wins over the table, even if it is 0.
  if (_wrap_count) return *_wrap_count;
  const auto* row =
      tables().GetMapAbilityInfo(mapAbilityOf(main), IsTeamMatch() ? MACT_STARWARS_TEAM_INSTALL_WARP_COUNT
                                                                   : MACT_STARWARS_INSTALL_WARP_COUNT);
  return row ? row->conditionValue1 : 0;
}

// Bankrupt players bar no block. A block may be listed twice, for instance when two players stand
// on it.
std::vector<int32_t> StarWarsModel::GetNotInstallWarp(const ingame_main& main) const {
  std::vector<int32_t> blocks(Installed_Warp.begin(), Installed_Warp.end());
  for (const auto& player : main._players)
    if (!player->Bankruptcy) blocks.push_back(player->CurrentBlockId());
  return blocks;
}

namespace {

void SetWarp(ingame_main& main, int32_t blockId, bool flag) {
  StarWarsModel& model = main.state<StarWarsModel>();
  // Laying and removing both set this, whoever did it; follow clears it when the turn passes on.
  model.is_used_install_warp = true;
  main.ExpectBlock(blockId);
  // Both calls tell whether the set really changed. Laying a warp twice therefore announces
  // nothing, while removing one that isn't there is logged.
  const bool changes =
      flag ? model.Installed_Warp.insert(blockId).second : model.Installed_Warp.erase(blockId);
  if (changes)
    main.moment(WarpChanges{blockId});
  else if (!flag)
    engine::logError("Not Find Remove Warp BlockID : " + std::to_string(blockId));
}

// Counts of other players are ignored, as the model has room for the local player's only.
void SetWarpCount(ingame_main& main, int64_t accountId, int32_t count) {
  if (main.IsLocalPlayer(accountId)) main.state<StarWarsModel>()._wrap_count = count;
}

Routine Deferred_GC_SPWAN_WARP(ingame_main& main, P_GC_SPWAN_WARP p) {
  constexpr int64_t byTheMap = -10;
  // The model itself changes after the pause, so the portal appears late too and not just its
  // effect.
  if (p.playerID == byTheMap) co_await engine::seconds(1.5);
  SetWarp(main, p.block_id, true);
}
const MatchHandler spawnWarp{Deferred_GC_SPWAN_WARP};

Routine Deferred_GC_REMOVE_WARP(ingame_main& main, P_GC_REMOVE_WARP p) {
  co_return SetWarp(main, p.block_id, false);
}
const MatchHandler removeWarp{Deferred_GC_REMOVE_WARP};

Routine Deferred_GC_CAN_INSTALL_WARP_COUNT(ingame_main& main, P_GC_CAN_INSTALL_WARP_COUNT p) {
  co_return SetWarpCount(main, p.playerID, p.able_count);
}
const MatchHandler warpCount{Deferred_GC_CAN_INSTALL_WARP_COUNT};

Routine Deferred_GC_STARWARS_CHARGE_WARP(ingame_main& main, P_GC_STARWARS_CHARGE_WARP p) {
  co_return SetWarpCount(main, p.playerID, p.able_install_warp_count);
}
const MatchHandler chargeWarp{Deferred_GC_STARWARS_CHARGE_WARP};

Routine Deferred_GC_STARWARS_SCORE(ingame_main& main, P_GC_STARWARS_SCORE p) {
  main.state<StarWarsModel>().RedTeamScore = p.red_team_score;
  main.state<StarWarsModel>().BlueTeamScore = p.blue_team_score;
  co_return;
}
const MatchHandler score{Deferred_GC_STARWARS_SCORE};

Routine Deferred_GC_STARWARS_OWNER_BATTLE_FIELD(ingame_main& main, P_GC_STARWARS_OWNER_BATTLE_FIELD p) {
  auto& fields = main.state<StarWarsModel>().ownedFields;
  if (p.is_ownerd)
    fields.insert(p.ownerd_field);
  else
    fields.erase(p.ownerd_field);
  co_return;
}
const MatchHandler battleField{Deferred_GC_STARWARS_OWNER_BATTLE_FIELD};

void follow(ingame_main& main) {
  main.after<P_GC_GIVE_TURN>(main, [&main](const P_GC_GIVE_TURN& p) {
    // A turn from 2 to 1 lifts the mark; one from 1 to 1 keeps it.
    if (p.playerID != p.toId) main.state<StarWarsModel>().is_used_install_warp = false;
  });
  // Dropped warps are erased from the set without going through SetWarp, so they have to be
  // announced here or their portals would stay on the board.
  dropUntold<P_GC_SPWAN_WARP>(
      main, main.state<StarWarsModel>().Installed_Warp,
      [](const P_GC_SPWAN_WARP& p) { return std::array{p.block_id}; },
      [&main](int32_t blockId) { main.moment(WarpChanges{blockId}); });
}
const ThemeTrait<MapModel> model{{MAP_ABILITY_TYPE::MAT_STARWARS, MAP_ABILITY_TYPE::MAT_STARWARS_EX},
                                 {follow}};

}  // namespace
