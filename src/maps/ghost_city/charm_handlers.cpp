/*
 * Keeps the record of the charms in step with the server. Attaching writes into a map from block
 * to charm; waking and detaching take entries out and raise a moment that names the block. Other
 * messages set how often the local player can still wake charms and how much each player's toll
 * grows. The constant after each handler registers it.
 */
#include "core/mlog.h"
#include "data/records/rows_map.h"
#include "maps/ghost_city/charms.h"
#include "match/core/held_cards.h"
#include "match/core/ingame_main.h"
#include "net/messages/map_charms.h"
#include "text/format.h"

using engine::Routine;

namespace {

// A block holds one charm, so a second one replaces the first. An unknown block is logged and gets
// no entry.
void attach(ingame_main& main, int32_t blockId, Charm charm) {
  if (!main.GetBlock(blockId))
    return engine::logError(text::format("charm {0} has no block {1}", charm.charmId, blockId));
  MLog::Log(text::format("attach charm {0} to block {1}", charm.charmId, blockId));
  main.state<Charms>().attachCharmBlockMap[blockId] = charm;
}

Routine Deferred_GC_ATTACH_CHARM_TO_BLOCK(ingame_main& main, P_GC_ATTACH_CHARM_TO_BLOCK p) {
  co_return attach(main, p.blockID, {p.charmID, p.playerID});
}
const MatchHandler attachOne{Deferred_GC_ATTACH_CHARM_TO_BLOCK};

// Adds to what is known; charms that the list does not name stay.
Routine Deferred_GC_ATTACHED_CHARM_BLOCK_LIST(ingame_main& main, P_GC_ATTACHED_CHARM_BLOCK_LIST p) {
  for (const auto& one : p.attachBlockList) attach(main, one.blockID, {one.charmID, one.charmOwnerID});
  co_return;
}
const MatchHandler attachAll{Deferred_GC_ATTACHED_CHARM_BLOCK_LIST};

Routine Deferred_GC_ACTIVE_CHARM(ingame_main& main, P_GC_ACTIVE_CHARM p) {
  Charms& charms = main.state<Charms>();
  // The erasure tells whether a charm lay there. If the list names block 7 twice, the first entry
  // removes the charm and raises the moment, the second only logs an error.
  for (const auto& [charmId, blockId] : p.activeCharmList)
    if (charms.attachCharmBlockMap.erase(blockId))
      main.moment(CharmWakes{blockId});
    else
      engine::logError(text::format("active error block: {0} charm: {1}", blockId, charmId));
  // The count and the flag are kept for the local player alone, and only where the map grants
  // wakings.
  if (!main.IsLocalPlayer(p.playerID) || main.MapLogicInfo().charmActiveCount < 1) co_return;
  charms.uses[p.playerID] = p.charmActiveCount;
  // Blocks another waking until the server's count message clears it.
  handOf(main, p.playerID).isCharmInUse = true;
}
const MatchHandler activate{Deferred_GC_ACTIVE_CHARM};

Routine Deferred_GC_DETACH_CHARM(ingame_main& main, P_GC_DETACH_CHARM p) {
  auto& attached = main.state<Charms>().attachCharmBlockMap;
  for (const auto& [charmId, blockId] : p.detachDataList) {
    const auto found = attached.find(blockId);
    // Charm and owner must both match, so a message about a former charm does not remove another
    // one that lies there now.
    if (found == attached.end() || found->second != Charm{charmId, p.playerID}) continue;
    attached.erase(found);
    main.moment(CharmLeaves{blockId, p.playerID});
  }
  co_return;
}
const MatchHandler detach{Deferred_GC_DETACH_CHARM};

Routine Deferred_GC_CHARM_ACTIVE_COUNT(ingame_main& main, P_GC_CHARM_ACTIVE_COUNT p) {
  for (const auto& [playerID, activeState, activeCount] : p.countDataList) {
    if (!main.IsLocalPlayer(playerID)) continue;
    main.state<Charms>().uses[playerID] = activeCount;
    // The count ends the use that the waking began.
    handOf(main, playerID).isCharmInUse = false;
  }
  co_return;
}
const MatchHandler count{Deferred_GC_CHARM_ACTIVE_COUNT};

Routine Deferred_GC_INCRESE_TOLL_BY_CHARM_BLOCK_COUNT(ingame_main& main,
                                                      P_GC_INCRESE_TOLL_BY_CHARM_BLOCK_COUNT p) {
  // The two lists run in parallel: entry i of the counts belongs to player i. Players not in the
  // match are passed over.
  for (size_t i = 0; i < p.applyPlayerID.size(); ++i)
    if (Player* player = main.GetPlayer(p.applyPlayerID[i]))
      player->IncreaseTollByCharmBlockCount = p.applyCount[i];
  co_return;
}
const MatchHandler tolls{Deferred_GC_INCRESE_TOLL_BY_CHARM_BLOCK_COUNT};

}  // namespace
