/*
 * Follows the bouquet and the viewer's gifts through the server's messages. The handlers change
 * WeddingModel first and then announce a moment for the view, with a copy of the old bouquet where
 * the view has to compare. A take from a block has two steps: MOVE_TO_BOUQUET stores the coming
 * holder in _snapshot, and takeFrom applies it when a piece passes or the connection is lost.
 * Between messages about the bouquet, follow keeps its count going by throws and missed turns.
 */
#include "maps/wedding/wedding_model.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_ability.h"
#include "data/tables/data_manager.h"
#include "maps/shared/ability_rows.h"
#include "match/core/effect_script.h"
#include "match/core/ingame_main.h"
#include "match/core/map_model.h"
#include "match/core/match_rules.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "net/messages/map_wedding.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"

using engine::Routine;

void Bouquet::setAbility(int32_t abilityId) {
  const bool isKnown = tables().WeddingAbilityDatas.find(abilityId);
  // -1 also means no ability to the presenter and the view, so an unknown id is treated like none.
  AbilityId = isKnown ? abilityId : -1;
  if (isKnown) BouquetType = typeOf(abilityId);
}

int32_t Bouquet::blockIn(const ingame_main& main) const {
  const Player* holder = main.GetPlayer(OwnerPlayerId);
  // A holder who cannot be found falls back to OwnerBlockId, which is -1 for a carried bouquet.
  return holder ? holder->CurrentBlockId() : OwnerBlockId;
}

std::vector<int32_t> WeddingModel::guideBlocks(const ingame_main& main) const {
  constexpr int32_t MACT_WEDDING_CHANGED_BOUQUET_OWNER_DISTANCE = 155, Forward = 0;
  const MAP_ABILITY_INFO* reach =
      tables().GetMapAbilityInfo(mapAbilityOf(main), MACT_WEDDING_CHANGED_BOUQUET_OWNER_DISTANCE);
  std::vector<int32_t> blocks;
  if (!reach) return blocks;
  // Capped at the number of blocks, so that a large value in the table does not send the walk
  // round and round.
  const int32_t distance = std::min(reach->conditionValue2, static_cast<int32_t>(main._blocks.size()));
  // A bad bouquet in the viewer's hands makes each opponent who is not bankrupt a target; a good
  // one counts just for the opponent who holds it. With opponents on blocks 4 and 5 and a reach of
  // 3, the first gives 5, 6, 7 and the second adds only 8.
  const bool isToBePassedOn =
      bouquet.BouquetType == Bouquet::Bad && main.IsLocalPlayer(bouquet.OwnerPlayerId);
  for (const auto& player : main._players) {
    const bool holdsPrize =
        bouquet.BouquetType == Bouquet::Good && player->PlayerID() == bouquet.OwnerPlayerId;
    if (player->Bankruptcy || main.IsOnMySide(player->PlayerID()) || !(isToBePassedOn || holdsPrize))
      continue;
    for (int32_t step = 1; step <= distance; ++step) {
      const int32_t block = main.GetDestinationBlockID(*player, step, reach->conditionValue1 != Forward, -1);
      if (std::ranges::count(blocks, block) == 0) blocks.push_back(block);
    }
  }
  return blocks;
}

std::vector<int32_t> WeddingModel::giftsOf(const ingame_main& main) {
  enum BASE_WEDDING_SUB_ABILITIES : int32_t { COMMON = 230, SUB = 232 };
  const int32_t season = mapSeason(main);
  std::vector<int32_t> gifts;
  // Season 1 gives the ids 231 and 233; one without a row is left out.
  for (const int32_t base : {COMMON, SUB})
    if (tables().WeddingAbilityDatas.find(base + season)) gifts.push_back(base + season);
  return gifts;
}

namespace {

// --- the bouquet's messages

void takeFrom(ingame_main& main, int32_t blockId) {
  WeddingModel& model = main.state<WeddingModel>();
  if (!model._snapshot || !model.bouquet.IsAttachedBlock() || model.bouquet.OwnerBlockId != blockId) return;
  model.bouquet.AttachToPlayer(model._snapshot->OwnerPlayerId);
  model.bouquet.ActiveCount = model._snapshot->ActiveCount;
  // The announcement is spent. Left here, it would also hand over the next bouquet that is laid on
  // a block.
  model._snapshot.reset();
  main.moment(BouquetIsTaken{blockId});
}

void setCount(ingame_main& main, int32_t count) {
  WeddingModel& model = main.state<WeddingModel>();
  model.bouquet.ActiveCount = count;
  // Turns from before a newly told count must not be taken off it, so the last heard turn is
  // forgotten.
  if (isToldAnew(main)) model.heardTurn = {};
}

Routine Deferred_GC_SPWAN_BOUQUET(ingame_main& main, P_GC_SPWAN_BOUQUET p) {
  main.ExpectBlock(p.blockId);
  Bouquet& bouquet = main.state<WeddingModel>().bouquet;
  // Copied before the bouquet is overwritten, because the view fetches it from its old place.
  const BouquetSpawns spawns{bouquet};
  bouquet.setAbility(p.abilityId);
  setCount(main, p.activeCount);
  bouquet.AttachToBlock(p.blockId);
  co_await main.moment(spawns);
}
const MatchHandler spawn{Deferred_GC_SPWAN_BOUQUET};

Routine Deferred_GC_MOVE_TO_BOUQUET(ingame_main& main, P_GC_MOVE_TO_BOUQUET p) {
  WeddingModel& model = main.state<WeddingModel>();
  // The message has two meanings. With the player as his own target, or a block of 1 or more, it
  // tells of a take from a block; otherwise the bouquet flies from playerID to targetPlayerId. A
  // take with another target is carried out at once, while one with the player himself waits for
  // PiecePasses.
  if (p.playerID == p.targetPlayerId || p.currentBlockID >= 1) {
    model._snapshot = {main.ExpectPlayer(p.playerID).PlayerID(), p.activeCount};
    if (p.playerID != p.targetPlayerId) takeFrom(main, p.currentBlockID);
    co_return;
  }
  if (main.GetPlayer(p.targetPlayerId)) model.bouquet.AttachToPlayer(p.targetPlayerId);
  setCount(main, p.activeCount);
  co_await main.moment(BouquetFlies{p.playerID, p.targetPlayerId});
}
const MatchHandler move{Deferred_GC_MOVE_TO_BOUQUET};

Routine Deferred_GC_UPDATE_BOUQUET(ingame_main& main, P_GC_UPDATE_BOUQUET p) {
  Bouquet& bouquet = main.state<WeddingModel>().bouquet;
  const BouquetChanges changes{bouquet};
  bouquet.setAbility(p.abilityId);
  // The ability is kept even for a bouquet that is nowhere, but its count is not, and no moment
  // follows.
  if (!bouquet.IsAttach()) co_return;
  setCount(main, p.activeCount);
  co_await main.moment(changes);
}
const MatchHandler update{Deferred_GC_UPDATE_BOUQUET};

Routine Deferred_GC_UPDATE_WEDDING_GIFT(ingame_main& main, P_GC_UPDATE_WEDDING_GIFT p) {
  if (!main.IsLocalPlayer(p.playerID)) co_return;
  for (size_t i = 0; i < p.abilities.size(); ++i)
    main.state<WeddingModel>().SubAbilityInfo[p.abilities[i]] = p.counts[i];
}
const MatchHandler updateGifts{Deferred_GC_UPDATE_WEDDING_GIFT};

// --- what every match is told

// The list has the two gifts first, then what speaks against each. A restriction of 0 means here that no gift
// can be used, and not, as on other maps, that nothing speaks against it.
void restrictGifts(ingame_main& main, const P_GC_SKILL_STATE& p) {
  if (!main.IsLocalPlayer(p.playerID)) return;
  WeddingModel& model = main.state<WeddingModel>();
  model.UsedSubAbility = p.useGameMapItemRestriction == 0;
  const auto& list = p.useGameMapItemRestrictionList;
  // A list of 231, 233, 0, 5 gives 231 the restriction 0 and 233 the restriction 5, so four
  // entries are needed.
  for (const size_t i : {0, 1}) model.SubAbilityRestriction[list[i]] = list[i + 2];
}

Routine openBouquet(ingame_main& main, P_GC_EFFECT_SCRIPT p) {
  if (p._effectType != Define::EFFECT_SCRIPT_TYPE::EFFECT_USE_WEDDING_ABILITY) co_return;
  Bouquet& bouquet = main.state<WeddingModel>().bouquet;
  // Copied before Detach, which wipes the holder and the count but leaves ability and type.
  const BouquetOpens opens{bouquet, numberOf(p, 0)};
  bouquet.Detach();
  co_await main.moment(opens);
}

// The server tells when the count has run out, so it stays above that.
void countMissedThrows(ingame_main& main, const P_GC_GIVE_TURN& p) {
  WeddingModel& model = main.state<WeddingModel>();
  const int32_t missed = missedTurns(main, model.heardTurn, p);
  // Of 12, four missed turns leave 8; of 3 they would leave -1, which max lifts to 1.
  if (missed > 0 && model.bouquet.IsAttachedPlayer())
    model.bouquet.ActiveCount = std::max(model.bouquet.ActiveCount - missed, 1);
}

void follow(ingame_main& main) {
  main.after<P_GC_SKILL_STATE>(main, [&main](const P_GC_SKILL_STATE& p) { restrictGifts(main, p); });
  main.after<P_GC_EFFECT_SCRIPT>(main, [&main](const P_GC_EFFECT_SCRIPT& p) { return openBouquet(main, p); });
  main.before<P_GC_THROW_DICE>(main, [&main](const P_GC_THROW_DICE&) {
    Bouquet& bouquet = main.state<WeddingModel>().bouquet;
    // A throw by any player costs one, but only while somebody holds the bouquet; on a block the
    // count stands still.
    if (bouquet.IsAttachedPlayer()) --bouquet.ActiveCount;
  });
  main.before<P_GC_GIVE_TURN>(main, [&main](const P_GC_GIVE_TURN& p) { countMissedThrows(main, p); });
  main.at<PiecePasses>(main, [&main](const PiecePasses& piece) { takeFrom(main, piece.blockId); });
  // The connection is lost, and the walk that leads to an announced take is not told again.
  main.at<MatchForgotten>(main, [&main](const MatchForgotten&) {
    // With the bouquet's own block the block test succeeds, so an announced take is carried out
    // now. The reset then drops an announcement that had nothing to take.
    takeFrom(main, main.state<WeddingModel>().bouquet.OwnerBlockId);
    main.state<WeddingModel>()._snapshot.reset();
  });
}
const ThemeTrait<MapModel> model{{MAP_ABILITY_TYPE::MAT_WEDDING, MAP_ABILITY_TYPE::MAT_WEDDING_EX}, {follow}};

}  // namespace
