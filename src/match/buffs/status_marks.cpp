#include "match/buffs/status_marks.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "engine/clip.h"
#include "match/board/match_stage.h"
#include "match/buffs/block_attacher.h"
#include "match/core/block_filters.h"
#include "match/core/match_rules.h"
#include "match/core/players_on.h"
#include "match/pieces/buff_effect_control.h"

namespace {

using enum BUFF_TYPE::Type;
using Attacher = BlockBuffEffectAttacher;
using Block = BoardBlock;

constexpr const char *mark = "eff_skill_Finalblow_1", *burst = "eff_skill_Finalblow_2";

bool holds(const Player& player, int32_t buffType) { return player.GetBuffInfo().buffType == buffType; }

const Player* holderOf(const ingame_main& main, int32_t buffType) {
  for (const auto& player : main._players)
    if (!player->Bankruptcy && holds(*player, buffType)) return player.get();
  return nullptr;
}

template <class Test>
std::vector<int32_t> blocksWhere(const MatchStage& stage, Test test) {
  std::vector<int32_t> ids;
  for (const auto& block : stage.main()._blocks)
    if (test(*block)) ids.push_back(block->Id());
  return ids;
}

std::vector<int32_t> opponentsCities(const MatchStage& stage, int64_t playerID) {
  return blocksWhere(stage, [&](const Block& block) { return isOpponentsCity(block, playerID); });
}

void lay(const MatchStage& stage, const std::vector<int32_t>& blocks, int32_t buffType,
         const char* effect = mark) {
  for (const int32_t id : blocks)
    Attacher::on(stage, id).StartBuffEffect(buffType, effect, {.bAutoClear = false});
}

engine::Ref<engine::ClipState> pulseOn(const MatchStage& stage, int32_t blockId) {
  const auto effect = Attacher::on(stage, blockId).GetBuffEffectObject(BFT_FINAL_BLOW);
  const auto clips = effect ? effect->get<engine::ClipPlayer>() : nullptr;
  return clips && !clips->states().empty() ? clips->states().front() : nullptr;
}

// The city where the player stands, and the opponents' cities within the reach of their blow.
std::set<int32_t> targetsOfFinalBlow(const ingame_main& main, const Player& player) {
  const Block* here = main.GetBlock(player.CurrentBlockId());
  if (!here || !isOwnedCity(*here)) return {};
  std::set<int32_t> targets{here->Id()};
  const double reach = std::min<double>(player.GetBuffInfo().additionalData, main._blocks.size());
  const Block *ahead = here, *behind = here;
  for (int i = 1; i <= reach && ahead->Next() && behind->Prev(); ++i) {
    ahead = ahead->Next();
    behind = behind->Prev();
    for (const Block* near : {ahead, behind})
      if (isOpponentsCity(*near, player.PlayerID())) targets.insert(near->Id());
  }
  return targets;
}

engine::Routine burstAndMark(const MatchStage& stage, std::vector<int32_t> targets) {
  std::vector<engine::Pending> bursts;
  for (const int32_t id : targets)
    bursts.push_back(Attacher::on(stage, id).StartBuffEffect(BFT_SLEEP_WALKING, burst));
  co_await engine::whenAll(std::move(bursts));
  if (holderOf(stage.main(), BFT_SLEEP_WALKING)) lay(stage, targets, BFT_SLEEP_WALKING);
}

}  // namespace

void clearMarks(const MatchStage& stage, int32_t buffType) {
  for (const auto& block : stage.main()._blocks)
    if (const auto attacher = stage.GetRegion(block->Id())->get<Attacher>())
      attacher->ClearBuffEffect(buffType);
}

// --- a final blow

void RefreshFinalBlowEffect(const MatchStage& stage, const Player& player) {
  if (holds(player, BFT_FINAL_BLOW))
    lay(stage, opponentsCities(stage, player.PlayerID()), BFT_FINAL_BLOW);
  else if (holderOf(stage.main(), BFT_FINAL_BLOW))
    clearMarks(stage, BFT_FINAL_BLOW);
}

void AddFinalblowSkillAnimation(const MatchStage& stage, const Player& player, int32_t blockId) {
  const Block* block = stage.main().GetBlock(blockId);
  if (!block || !holds(player, BFT_FINAL_BLOW)) return;
  Attacher::on(stage, blockId).ClearBuffEffect(BFT_FINAL_BLOW);
  if (!isOpponentsCity(*block, player.PlayerID())) return;
  for (const auto& other : stage.main()._blocks) {
    const auto pulse = pulseOn(stage, other->Id());
    if (!pulse) continue;
    lay(stage, {blockId}, BFT_FINAL_BLOW);
    if (const auto own = pulseOn(stage, blockId)) own->time = pulse->time;
    return;
  }
}

void EffectFinalBlow(const MatchStage& stage, const Player& player) {
  const ingame_main& main = stage.main();
  if (!holds(player, BFT_FINAL_BLOW) || main.CurTurnPhase.get() != ingame_main::TURN_PHASE::DICE_PHASE)
    return;
  const std::set<int32_t> targets = targetsOfFinalBlow(main, player);
  for (const int32_t id : blocksWhere(stage, isOwnedCity))
    if (targets.contains(id))
      Attacher::on(stage, id).StartBuffEffect(BFT_FINAL_BLOW, burst);
    else
      Attacher::on(stage, id).ClearBuffEffect(BFT_FINAL_BLOW);
}

// --- a sleepwalker

void SleepWalkingEffect(const MatchStage& stage) {
  clearMarks(stage, BFT_SLEEP_WALKING);
  lay(stage, blocksWhere(stage, isOwnedCity), BFT_SLEEP_WALKING);
}

void RefreshSleepWalkingEffect(const MatchStage& stage, const Player* player) {
  if (!player) return;
  const Player* sleeper = holderOf(stage.main(), BFT_SLEEP_WALKING);
  if (holds(*player, BFT_SLEEP_WALKING) ||
      (sleeper && sleeper->GetBuffInfo().triggerPlayerId == player->PlayerID()))
    SleepWalkingEffect(stage);
  else
    clearMarks(stage, BFT_SLEEP_WALKING);
}

void EffectSleepWalking(MatchStage& stage, int32_t arriveBlockID, int32_t checkDist) {
  if (!stage.main().GetBlock(arriveBlockID)) return;
  const auto isWithin = [&](const Block& block, bool isForward) {
    const int32_t steps = stage.main().GetBlockDist(arriveBlockID, block.Id(), isForward);
    return steps > 0 && steps <= checkDist;
  };
  stage.start(burstAndMark(stage, blocksWhere(stage, [&](const Block& block) {
                             return block.Id() == arriveBlockID ||
                                    (isOwnedCity(block) && (isWithin(block, true) || isWithin(block, false)));
                           })));
}

// --- bets on a move

void EffectBetWinningMove(const MatchStage& stage, const Player& player, int32_t blockID) {
  if (!holds(player, BFT_BET_WINNIG_MOVE)) return;
  const ingame_main& main = stage.main();
  const auto strikeOrClear = [](const auto& effects, bool isHit, const char* effect, int slot) {
    if (!effects) return;
    effects->ClearBuffEffect(slot);
    if (isHit) effects->StartBuffEffect(effect, slot);
  };
  for (const int32_t id : opponentsCities(stage, player.PlayerID()))
    strikeOrClear(stage.GetBlockEffect(id), id == player.CurrentBlockId(), BetMarks::strikesCity, 0);
  const Block* won = main.GetBlock(blockID);
  for (const auto& other : opponentsOf(main, player.PlayerID()))
    strikeOrClear(stage.GetCharEffect(other->PlayerID()), won && won->Owner() == other->PlayerID(),
                  BetMarks::strikesPiece, 1);
}

void EffectRuinedLifeStealToll(const MatchStage& stage, int64_t playerID, int32_t targetSlotIndex,
                               int32_t isOn) {
  const ingame_main& main = stage.main();
  const auto target =
      std::ranges::find_if(main._players, [&](auto& one) { return one->SlotIndex == targetSlotIndex; });
  const auto onTarget = target == main._players.end() ? nullptr : stage.GetCharEffect((*target)->PlayerID());
  if (isOn == 1) {
    lay(stage, opponentsCities(stage, playerID), BFT_BET_WINNIG_MOVE, BetMarks::onCity);
    if (onTarget) onTarget->StartBuffEffect(BetMarks::onPiece, 1, {.bAutoClear = false});
  } else if (isOn == 0) {
    for (const int32_t id : opponentsCities(stage, playerID))
      Attacher::on(stage, id).ClearBuffEffect(BFT_BET_WINNIG_MOVE);
    if (onTarget) onTarget->ClearBuffEffect(1, BetMarks::onPiece);
  }
}
