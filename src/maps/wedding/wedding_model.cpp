#include "maps/wedding/wedding_model.h"

#include "data/records/rows_map.h"
#include "data/records/rows_theme_ability.h"
#include "data/tables/data_manager.h"
#include "match/core/ingame_main.h"
#include "match/core/theme_trait.h"
#include "net/messages/map_wedding.h"
#include "net/messages/match_cards.h"

using engine::Routine;

void Bouquet::setAbility(int32_t abilityId) {
  const bool isKnown = DataManager::get().WeddingAbilityDatas.find(abilityId);
  AbilityId = isKnown ? abilityId : -1;
  if (isKnown) BouquetType = abilityId % 100 / 10;
}

int32_t Bouquet::blockIn(const ingame_main& main) const {
  const Player* holder = main.GetPlayer(OwnerPlayerId);
  return holder ? holder->CurrentBlockId() : OwnerBlockId;
}

bool WeddingModel::takeAt(int32_t blockId) {
  if (!_snapshot || !bouquet.IsAttachedBlock() || bouquet.OwnerBlockId != blockId) return false;
  bouquet.AttachToPlayer(_snapshot->OwnerPlayerId);
  bouquet.ActiveCount = _snapshot->ActiveCount;
  _snapshot.reset();
  return true;
}

std::vector<int32_t> WeddingModel::guideBlocks(const ingame_main& main) const {
  constexpr int32_t MACT_WEDDING_CHANGED_BOUQUET_OWNER_DISTANCE = 155, Forward = 0;
  const MAP_ABILITY_INFO* reach =
      DataManager::get().GetMapAbilityInfo(mapAbilityOf(main), MACT_WEDDING_CHANGED_BOUQUET_OWNER_DISTANCE);
  std::vector<int32_t> blocks;
  if (!reach) return blocks;
  const int32_t distance = std::min(reach->conditionValue2, static_cast<int32_t>(main._blocks.size()));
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
  const DataManager& data = DataManager::get();
  const int32_t season = data.GetMapSeason(main.MapLogicInfo().mapID);
  std::vector<int32_t> gifts;
  for (const int32_t base : {COMMON, SUB})
    if (data.WeddingAbilityDatas.find(base + season)) gifts.push_back(base + season);
  return gifts;
}

// The list has the two gifts first, then what speaks against each.
void WeddingModel::hear(const P_GC_SKILL_STATE& state) {
  UsedSubAbility = state.useGameMapItemRestriction == 0;
  const auto& list = state.useGameMapItemRestrictionList;
  for (const size_t i : {0, 1}) SubAbilityRestriction[list[i]] = list[i + 2];
}

namespace {

Routine Deferred_GC_SPWAN_BOUQUET(ingame_main& main, P_GC_SPWAN_BOUQUET p) {
  main.ExpectBlock(p.blockId);
  Bouquet& bouquet = main.state<WeddingModel>().bouquet;
  const BouquetSpawns spawns{bouquet};
  bouquet.setAbility(p.abilityId);
  bouquet.ActiveCount = p.activeCount;
  bouquet.AttachToBlock(p.blockId);
  co_await main.moment(spawns);
}
const MatchHandler spawn{Deferred_GC_SPWAN_BOUQUET};

Routine Deferred_GC_MOVE_TO_BOUQUET(ingame_main& main, P_GC_MOVE_TO_BOUQUET p) {
  WeddingModel& model = main.state<WeddingModel>();
  if (p.playerID == p.targetPlayerId || p.currentBlockID >= 1) {
    model._snapshot = {main.ExpectPlayer(p.playerID).PlayerID(), p.activeCount};
    if (p.playerID != p.targetPlayerId && model.takeAt(p.currentBlockID))
      main.moment(BouquetIsTaken{p.currentBlockID});
    co_return;
  }
  if (main.GetPlayer(p.targetPlayerId)) model.bouquet.AttachToPlayer(p.targetPlayerId);
  model.bouquet.ActiveCount = p.activeCount;
  co_await main.moment(BouquetFlies{p.playerID, p.targetPlayerId});
}
const MatchHandler move{Deferred_GC_MOVE_TO_BOUQUET};

Routine Deferred_GC_UPDATE_BOUQUET(ingame_main& main, P_GC_UPDATE_BOUQUET p) {
  Bouquet& bouquet = main.state<WeddingModel>().bouquet;
  const BouquetChanges changes{bouquet};
  bouquet.setAbility(p.abilityId);
  if (!bouquet.IsAttach()) co_return;
  bouquet.ActiveCount = p.activeCount;
  co_await main.moment(changes);
}
const MatchHandler update{Deferred_GC_UPDATE_BOUQUET};

Routine Deferred_GC_UPDATE_WEDDING_GIFT(ingame_main& main, P_GC_UPDATE_WEDDING_GIFT p) {
  if (!main.IsLocalPlayer(p.playerID)) co_return;
  for (size_t i = 0; i < p.abilities.size(); ++i)
    main.state<WeddingModel>().SubAbilityInfo[p.abilities[i]] = p.counts[i];
}
const MatchHandler updateGifts{Deferred_GC_UPDATE_WEDDING_GIFT};

}  // namespace
