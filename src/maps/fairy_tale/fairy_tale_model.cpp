/*
 * Lays the fairy's road from the markers on the board and keeps her place, the blocks and the
 * spent wishes in step with the server's messages. The board must be loaded first: layRoad then
 * turns the numbered markers into model.blocks, where the id of a block is also its index. The
 * handlers change the one FairyTaleModel of the match and raise moments for changes to the blocks
 * and for moves by walk or warp. While there is no road, those that move or restore her return at
 * once.
 */
#include "maps/fairy_tale/fairy_tale_model.h"

#include "data/records/define.h"
#include "data/records/effect_types.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "match/board_markers.h"
#include "match/core/ingame_main.h"
#include "match/core/map_model.h"
#include "match/core/theme_trait.h"
#include "net/messages/map_fairy_tale.h"

using engine::Ref;
using engine::Routine;
using Kind = Define::FAIRY_TALE_BLOCK_ABILITY_DATA_TYPE;

const FAIRY_TALE_BLOCK_ABILITY_DATA* FairyTaleBlock::GetAbilityData() const {
  return tables().FairyTaleBlockAbilityDatas.find(AbilityId);
}

bool FairyTaleBlock::IsGood() const {
  return IsActive && GetAbilityData() && GetAbilityData()->dataType == Kind::DATA_TYPE_GOOD;
}

bool FairyTaleBlock::IsBad() const {
  return IsActive && GetAbilityData() && GetAbilityData()->dataType == Kind::DATA_TYPE_BAD;
}

std::string FairyTaleBlock::GetAbilityBlockTitle() const {
  return GetAbilityData() ? GetAbilityData()->blockTitle.str() : "";
}

std::string FairyTaleBlock::GetAbilityDescByLevel(int32_t level) const {
  return GetAbilityData() ? std::string(GetAbilityData()->GetDescKey(level)) : "";
}

std::string FairyTaleBlock::pictoName() const {
  const FAIRY_TALE_BLOCK_ABILITY_DATA* ability = GetAbilityData();
  if (!ability) return {};
  // A bad row fits whatever its blockLevel, while other rows need the block's own Level. At Level
  // 2, a good block takes the row of its group with blockLevel 2, but a bad one takes the first
  // bad row of the group.
  const auto* picto = data::firstWhere(
      tables().FairyTalePictoGroupSpriteDatas, [&](const FAIRY_TALE_PICTOGROUP_SPRITE_DATA& row) {
        return row.pictoGroup == ability->pictoGroup && row.dataType == ability->dataType &&
               (row.dataType == Kind::DATA_TYPE_BAD || row.blockLevel == Level);
      });
  return picto ? picto->spriteName.str() : "";
}

// --- the road

std::vector<Ref<BaseBlockLink>> numberFairyRoad(const ingame_main& main) {
  std::vector<Ref<BaseBlockLink>> road;
  if (main._regionMap.empty() || !main._regionMap[0]) return road;
  const auto walk = [&road](Ref<engine::Object> from) {
    while (const Ref<BaseBlockLink> link = from ? from->get<BaseBlockLink>() : nullptr) {
      // The road may lead back to a marker that it already has. The walk ends there, as it would
      // otherwise go round for ever and number markers twice.
      if (std::ranges::count(road, link) > 0) return;
      // Taken before the push, the size is the index that the marker is about to get: 0 for the
      // first, 1 for the second.
      link->SetBlockID(static_cast<int32_t>(road.size()));
      road.push_back(link);
      from = link->Next();
    }
  };
  // Just one start marker is followed. Once the road has a marker, further starts are passed over.
  for (const auto& link : main._regionMap[0]->parent()->allInChildren<FairyBlockLink>(true))
    if (link->IsStart && road.empty()) walk(link->object());
  // Side ways get their numbers after the whole main road. The walk appends to the vector that is
  // being looped over, so side ways of side ways are found too; an index stays good when the
  // vector grows, an iterator might not.
  for (size_t i = 0; i < road.size(); ++i) walk(road[i]->By());
  return road;
}

FairyTaleModel& FairyTaleModel::of(ingame_main& main) { return main.state<FairyTaleModel>(); }
const FairyTaleModel& FairyTaleModel::of(const ingame_main& main) { return main.state<FairyTaleModel>(); }

namespace {

void layRoad(ingame_main& main) {
  FairyTaleModel& model = FairyTaleModel::of(main);
  // A road that is already laid stays, with the levels and abilities that its blocks have gained.
  if (!model.blocks.empty()) return;
  for (const auto& link : numberFairyRoad(main)) {
    const auto next = link->Next() ? link->Next()->get<BaseBlockLink>() : nullptr;
    // All markers have their numbers by now, so Next may point ahead or back. A marker with
    // nothing after it leads to block 0. The vector is still empty while the first block is built,
    // so that block alone begins active.
    model.blocks.push_back({.Id = link->GetBlockID(),
                            .Next = next ? next->GetBlockID() : 0,
                            .isDangerous = link->blockType == BoardBlock::BT_FAIRY_TALE_BAD,
                            .IsActive = model.blocks.empty()});
  }
}

void follow(ingame_main& main) {
  main.boardLoaded.listen(main, [&main](engine::Object&) { layRoad(main); });
  main.at<WishMade>(main, [&main](WishMade) {
    // Noted before the server answers, so that IsValid refuses a second wish in the same round.
    // With 5 cycles left, wishes are refused until the count changes to 4.
    FairyTaleModel::of(main).CurrentAbilityData.UsedGameCycle = main._remainedCycle;
  });
}
const ThemeTrait<MapModel> model{{MAP_ABILITY_TYPE::MAT_FAIRY_TALE}, {follow}};

}  // namespace

const FairyTaleBlock* FairyTaleModel::GetBlock(int32_t id) const {
  return id >= 0 && id < std::ssize(blocks) ? &blocks[id] : nullptr;
}

// Follows Next once for each step; a step of zero or less gives the start back. On a loop of
// blocks 0 to 6, three steps from 5 pass 6 and 0 and end on 1. An id outside the road makes at()
// throw.
int32_t FairyTaleModel::GetEndBlockIdByStep(int32_t startBlockId, int32_t step) const {
  for (; step > 0; --step) startBlockId = blocks.at(startBlockId).Next;
  return startBlockId;
}

// --- messages

namespace {

// Throws before it writes, so after an unknown id she still stands where she was.
void placeFairy(FairyTaleModel& model, int32_t blockId) {
  if (!model.GetBlock(blockId))
    throw std::out_of_range("no block of the fairy's road has the id " + std::to_string(blockId));
  model.currentBlockId = blockId;
}

Routine Deferred_GC_SUGGEST_AUTO_MOVE_DICE_FAIRY_TALE(ingame_main& main,
                                                      P_GC_SUGGEST_AUTO_MOVE_DICE_FAIRY_TALE p) {
  FairyTaleModel::of(main).suggestedDice = p.suggestAutoMoveDice;
  co_return;
}
const MatchHandler suggest{Deferred_GC_SUGGEST_AUTO_MOVE_DICE_FAIRY_TALE};

Routine Deferred_GC_MOVE_FORWARD_FAIRY_TALE(ingame_main& main, P_GC_MOVE_FORWARD_FAIRY_TALE p) {
  constexpr int32_t longestWalk = 100;
  FairyTaleModel& model = FairyTaleModel::of(main);
  if (model.blocks.empty()) co_return;
  // Checked before anything moves. A negative step would otherwise pass for a walk of no steps,
  // and a huge one would keep the loop over Next busy.
  if (p.step < 0 || p.step > longestWalk)
    throw std::out_of_range("the fairy cannot walk " + std::to_string(p.step) + " blocks");
  // Keeps the block she leaves, because the next line overwrites it. Whoever hears the moment
  // finds the goal already in the model.
  const FairyWalks walk{model.currentBlockId, p.step};
  model.currentBlockId = model.GetEndBlockIdByStep(walk.from, walk.step);
  co_await main.moment(walk);
}
const MatchHandler forward{Deferred_GC_MOVE_FORWARD_FAIRY_TALE};

Routine Deferred_GC_MOVE_TELEPORT_FAIRY_TALE(ingame_main& main, P_GC_MOVE_TELEPORT_FAIRY_TALE p) {
  FairyTaleModel& model = FairyTaleModel::of(main);
  if (model.blocks.empty()) co_return;
  // Built before placeFairy changes the place. If placeFairy throws, no warp is raised.
  const FairyWarps warp{model.currentBlockId, p.blockId};
  placeFairy(model, p.blockId);
  co_await main.moment(warp);
}
const MatchHandler teleport{Deferred_GC_MOVE_TELEPORT_FAIRY_TALE};

Routine Deferred_GC_ACTIVE_FAIRY_TALE_BLOCK(ingame_main& main, P_GC_ACTIVE_FAIRY_TALE_BLOCK p) {
  FairyTaleBlock* block = FairyTaleModel::of(main).GetBlock(p.id);
  // An unknown id is ignored without an error, unlike in a teleport.
  if (!block) co_return;
  block->IsActive = p.isActive;
  block->AbilityId = p.abilityId;
  main.moment(FairyBlockChanges{p.id, true});
}
const MatchHandler active{Deferred_GC_ACTIVE_FAIRY_TALE_BLOCK};

Routine Deferred_GC_LEVEL_UP_FAIRY_TALE_BLOCKS(ingame_main& main, P_GC_LEVEL_UP_FAIRY_TALE_BLOCKS p) {
  for (const auto& [id, level] : p.blocks) {
    // The start block keeps its level, and the entries after it still count. An unknown id further
    // down ends the whole message instead: entries before it stay applied, later ones are dropped.
    if (id <= 0) continue;
    FairyTaleBlock* block = FairyTaleModel::of(main).GetBlock(id);
    if (!block) co_return;
    // Compared before the level is overwritten. A level told again still raises the moment, but
    // not as news.
    const bool isNews = block->Level != level;
    block->Level = level;
    main.moment(FairyBlockChanges{id, isNews});
  }
}
const MatchHandler levelUp{Deferred_GC_LEVEL_UP_FAIRY_TALE_BLOCKS};

Routine Deferred_GC_USE_SPECIAL_ABILITY_FAIRY_TALE(ingame_main& main, P_GC_USE_SPECIAL_ABILITY_FAIRY_TALE p) {
  // The model holds the wishes of the local player alone, so those of others must not get in.
  if (!main.IsLocalPlayer(p.playerID)) co_return;
  FairyTaleSpecialAbilityData& own = FairyTaleModel::of(main).CurrentAbilityData;
  own.UsedAbilityIds.push_back(p.abilityId);
  own.UsedGameCycle = p.usedGameCycle;
}
const MatchHandler useAbility{Deferred_GC_USE_SPECIAL_ABILITY_FAIRY_TALE};

Routine Deferred_GC_FAIRY_TALE_CONTINUE_INFO(ingame_main& main, P_GC_FAIRY_TALE_CONTINUE_INFO p) {
  FairyTaleModel& model = FairyTaleModel::of(main);
  if (model.blocks.empty()) co_return;
  for (const PACKET_FAIRY_TALE_BLOCK& told : p.blocks.blocks) {
    FairyTaleBlock* block = model.GetBlock(told.id);
    if (!block) continue;
    block->Level = told.level;
    block->IsActive = told.isActive;
    block->AbilityId = told.abilityId;
    // Restoring a match is no news, even where the values differ from those in the model.
    main.moment(FairyBlockChanges{told.id, false});
  }
  const auto& used = p.abilityData.usedAbilityIds;
  // Replaces the list instead of adding to it, so wishes noted before do not remain beside the
  // server's.
  model.CurrentAbilityData = {{used.begin(), used.end()}, p.abilityData.usedGameCycle};
  // Comes last because it throws on an unknown block; the blocks and wishes are restored by then.
  placeFairy(model, p.character.currentBlockId);
}
const MatchHandler continueInfo{Deferred_GC_FAIRY_TALE_CONTINUE_INFO};

}  // namespace
