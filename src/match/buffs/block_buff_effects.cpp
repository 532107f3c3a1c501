// What is seen when a buff comes onto a block or goes, and of those buffs on pieces that show on the blocks.
#include "core/sound_manager.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "engine/random.h"
#include "match/board/block_buff_alert.h"
#include "match/board/match_stage.h"
#include "match/board/scenery.h"
#include "match/board/stage_parts.h"
#include "match/board/toll_markers.h"
#include "match/buffs/buff_reactions.h"
#include "match/buffs/effect_paths.h"
#include "match/buffs/lasting_looks.h"
#include "match/buffs/sign_counters.h"
#include "match/core/block_filters.h"
#include "match/core/causes.h"
#include "match/core/map_rules.h"
#include "match/core/match_rules.h"
#include "match/core/match_views.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "match/core/whole_number.h"
#include "match/effects/board_moments.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/ingame_character.h"
#include "match/popups/match_offers.h"
#include "match/popups/match_toasts.h"
#include "net/messages/match_buffs.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"

using engine::Ref;
using engine::Routine;

namespace {

class BlockBuffEffects : public engine::Component {
 public:
  void created() override;

 private:
  Routine showBuff(BlockBuffAdded buff);
  void renewKeptEffect(const BlockBuffAdded& buff);
  Routine celebrate(BlockBuffSettled buff);
  Routine showMonopoly(BlockBuffSettled buff);
  Routine showBubble(BubbleRises bubble);
  Routine RemoveBuffFromBlock(BlockBuffRemoved buff);
  Routine RemoveBubbleAction(int32_t blockId, int32_t targetBlock);
  void PlayAquaBubble(const BoardBlock& from, const BoardBlock& to, float waitTime, bool isForward) const;
  void meltIce(const BlizzardEnds& blizzard) const;
  void coverWithIce(int64_t playerID);
  void showAsItIs();

  Ref<const ingame_main> main_;
  Ref<MatchStage> stage_;
  engine::Pending waitSpartaAni_;
};
const MatchView<BlockBuffEffects> view{ViewOrder::blockBuffs};

void BlockBuffEffects::created() {
  main_ = ingame_main::of(*this);
  stage_ = object().get<MatchStage>();
  main_->at<BlockBuffAdded>(*this, &BlockBuffEffects::showBuff);
  main_->at<BlockBuffSettled>(*this, &BlockBuffEffects::celebrate);
  main_->at<BubbleRises>(*this, &BlockBuffEffects::showBubble);
  main_->at<HouseCardLands>(*this, [this](const HouseCardLands& card) {
    return stage_->GetBlockEffect(card.blockId)->StartBuffEffect("eff_skill_StealNumbers_01", 1);
  });
  main_->at<BlockBuffRemoved>(*this, &BlockBuffEffects::RemoveBuffFromBlock);
  main_->at<TrainerWorks>(*this, [this](const TrainerWorks&) { return waitSpartaAni_; });
  main_->at<HouseCardEnds>(*this, [this](const HouseCardEnds& card) {
    return stage_->GetBlockEffect(card.blockId)->StartBuffEffect("eff_skill_StealNumbers_02", 1);
  });
  // The buff of the summer comes to the city that the player has chosen, so the choice is over.
  const auto endChoice = [this](const auto& p) {
    if (p.buffType == BUFF_TYPE::BFT_INCREASE_TOLL_BY_SUMMER) hideChoosingAlert(*stage_, p.playerID);
  };
  main_->after<P_GC_ADD_BUFF_TO_BLOCK>(*this, endChoice);
  main_->after<P_GC_MODIFY_BUFF_FROM_BLOCK>(*this, endChoice);

  main_->after<P_GC_ARRIVE_RANDOM_BLOCK_BUFF>(*this, [this](const P_GC_ARRIVE_RANDOM_BLOCK_BUFF& p) {
    const auto region = stage_->GetRegion(BoardBlock::BT_BUFF_BLOCK);
    if (const auto number = region ? region->inChildren<BuffBlockMultiple>(true) : nullptr)
      number->SetMultiplyValue(p.currentBuffValue);
  });

  main_->at<CharmWorks>(*this, [this](const CharmWorks& charm) {
    MatchToasts::of(*main_).ShowCharmActiveToast(charm.charmId);
  });
  main_->at<BlizzardBlows>(*this, [this](const BlizzardBlows& blizzard) { coverWithIce(blizzard.playerID); });
  main_->at<BlizzardEnds>(*this, &BlockBuffEffects::meltIce);
  main_->showState.listen(*this, &BlockBuffEffects::showAsItIs);
  main_->boardLoaded.listen(*this, [this](engine::Object&) {
    for (const auto& block : main_->_blocks)
      block->ownerSet.listen(*this, [this](const BoardBlock& own, int64_t) {
        const int32_t ofToday = BUFF_TYPE::BFT_INCREASE_TOLL_BY_TODAY_EFFECT;
        if (const BUFF_INFO* buff = own.GetBuffControl().GetBuffByType(ofToday))
          showLasting(*stage_, own.Id(), *buff);
      });
  });
}

void BlockBuffEffects::showAsItIs() {
  for (const auto& block : main_->_blocks) {
    stage_->GetRegion(block->Id())->get<BlockBuffAlert>()->Refresh();  // a factor needs no buff
    for (const BUFF_INFO& buff : block->GetBuffControl()._attachedBuffInfoList) {
      if (auto shown = themeShowsBuff(*main_, block->Id(), buff, BuffMoment::resting))
        start(std::move(*shown));
      else
        showLasting(*stage_, block->Id(), buff);
    }
  }
  if (main_->_blizzardCurPlayerID != -1) coverWithIce(main_->_blizzardCurPlayerID);
}

// --- a buff comes

Routine BlockBuffEffects::showBuff(BlockBuffAdded buff) {
  using enum BUFF_TYPE::Type;
  if (buff.buffEffectType == BUFF_EFFECT_TYPE::BET_BLOCK_OVERWRITE)
    stage_->GetBlockEffect(buff.blockId)->ClearBuffEffect(1);
  const BUFF_INFO info = *buff.info;
  const engine::Pending reaction = start(react({*stage_, buff.blockId, info, buff.additionalData}));
  const bool isTrainer = std::ranges::count(BlockBuffAlert::trainers, buff.buffType) != 0;
  if (isTrainer) waitSpartaAni_ = reaction;
  co_await reaction;

  if (buff.buffType == BFT_SUGAR_HIGH_CHOCO || buff.buffType == BFT_SUGAR_HIGH_CANDY)
    putOn(*stage_, buff.blockId, buff.buffType, info);
  const auto alerts = stage_->GetRegion(buff.blockId)->get<BlockBuffAlert>();
  alerts->ShowBuffAlert();
  if (std::ranges::count(BlockBuffAlert::statues, buff.buffType) != 0) alerts->Show_ST_STATUES_DiceNum();
  if (isTrainer) {
    alerts->Show_ST_SPARTA_TRAINING_DiceNum();
    // The number has to be read, also while the match plays faster to catch up.
    co_await engine::realSeconds(2);
  }
  if (const auto marker = stage_->GetBlockMultiplyTollAlert(buff.blockId))
    marker->Show(marker->IsEnableActive());
  renewKeptEffect(buff);
}

// A buff that covers the block has emptied slot 1, where the panda or the sandcastle stands. When it
// comes from them they are still there, and are put up again.
void BlockBuffEffects::renewKeptEffect(const BlockBuffAdded& buff) {
  const blockBuff_control& buffs = main_->ExpectBlock(buff.blockId).GetBuffControl();
  const auto renew = [&](int32_t buffType) {
    if (const BUFF_INFO* kept = buffs.GetBuffByType(buffType)) putOn(*stage_, buff.blockId, buffType, *kept);
  };
  if (buff.causeType == cause::buff(BUFF_TYPE::BFT_GROWTH_PANDA)) renew(BUFF_TYPE::BFT_GROWTH_PANDA);
  if (cause::isAnyOf(buff.causeType, {cause::buff(BUFF_TYPE::BFT_SANDCASTLE), cause::otherSandcastle}))
    renew(BUFF_TYPE::BFT_SANDCASTLE);
}

// The server may have taken the buff away while its effect was shown.
bool isGone(const ingame_main& main, const BlockBuffAdded& buff) {
  return !main.ExpectBlock(buff.blockId).GetBuffControl().GetBuffByType(buff.buffType);
}

Routine BlockBuffEffects::celebrate(BlockBuffSettled buff) {
  constexpr int32_t signsOfTheMap = cause::fourthMap(49);
  switch (buff.buffType) {
    case BUFF_TYPE::BFT_BETTING_TYPE_1:
    case BUFF_TYPE::BFT_BETTING_TYPE_2:
    case BUFF_TYPE::BFT_BETTING_RESORT:
    case BUFF_TYPE::BFT_SUGAR_HIGH_CHOCO:
    case BUFF_TYPE::BFT_SUGAR_HIGH_CANDY:
      if (isBet(buff.buffType, buff.causeType))
        SoundManager::PlayEffect("Voice_Ingame_Batting_ex_" + std::to_string(engine::random::range(1, 6)));
      co_return;
    case BUFF_TYPE::BFT_COLOR_MONOPOLY:
      co_return co_await showMonopoly(buff);
    case BUFF_TYPE::BFT_INCREASE_TOLL_BY_TODAY_EFFECT:
      putOn(*stage_, buff.blockId, buff.buffType, *buff.info);
      co_return;
    default:
      break;
  }
  if (buff.buffType == BUFF_TYPE::BFT_SIGN && !isGone(*main_, buff) &&
      cause::isAnyOf(buff.causeType, {signsOfTheMap, cause::buff(BUFF_TYPE::BFT_SIGN)}))
    co_await celebrateSign(*stage_->GetRegion(buff.blockId));
}

Routine BlockBuffEffects::showMonopoly(BlockBuffSettled buff) {
  ColorCompleted::Alert alert{"x" + std::to_string(wholeNumber(buff.value))};
  co_await main_->moment(ColorCompleted{buff.blockId, buff.triggerPlayerId, alert});
  if (isGone(*main_, buff)) co_return;
  const auto region = stage_->GetRegion(buff.blockId);
  writePart(stage_->GetBlockAlert(buff.blockId)->OnShowAlert("INGAME_ALERT_COLOR_MONOPOLY", 2.0f),
            "text_toll", alert.toll);
  if (alert.showsBuffs) region->get<BlockBuffAlert>()->ShowBuffAlert(2);
  tellMonopolyAbility(*stage_, buff.triggerPlayerId);
  putOn(*stage_, buff.blockId, buff.buffType, *buff.info);
}

Routine BlockBuffEffects::showBubble(BubbleRises bubble) {
  co_await MatchToasts::of(*main_).ShowCommonToastString(
      strings().GetString("aqua"),
      strings().Format("set_bubble", {nameInColor(*stage_, bubble.triggerPlayerId)}), 2);
  co_await main_->moment(BubbleIsBlown{bubble.blockId});
}

// --- a buff goes

Routine BlockBuffEffects::RemoveBuffFromBlock(BlockBuffRemoved buff) {
  using enum BUFF_TYPE::Type;
  const int32_t id = buff.blockId;
  const auto effects = stage_->GetBlockEffect(id);
  if (const auto marker = stage_->GetBlockMultiplyTollAlert(id); marker && buff.refreshesNumber)
    marker->UpdateBlockMultipleToll();

  BUFF_INFO gone;
  gone.buffType = buff.buffType;
  gone.causeType = buff.causeType;
  if (auto shown = themeShowsBuff(*main_, id, gone, BuffMoment::removed))
    co_return co_await std::move(*shown);

  switch (buff.buffType) {
    case BFT_AQUA_BUBBLE:
      co_await RemoveBubbleAction(id, buff.targetBlock);
      break;
    case BFT_ICE:
      if (buff.causeType != cause::iceSlide) melt(*stage_, id);
      break;
    case BFT_DEFENSE_STEAL_ON_CITY:
      if (themeTrait<MapRules>(*main_).losesGuardsAtOnce) {
        takeOff(*stage_, id, buff.buffType, false);
        break;
      }
      [[fallthrough]];
    default:
      if (buff.causeType == cause::raidSnowstorm) melt(*stage_, id, "Effect/Prefab/map/eff_raid4_firestorm");
      co_await takeOff(*stage_, id, buff.buffType, true);
  }

  const BUFF_INFO* row = tables().GetBuffInfo(buff.buffType);
  const LastingLook* look = lookOfBuff(buff.buffType);
  const bool isLeaving = look && effects->IsShown(1, look->farewell);
  if (row && row->buffEffectType == BUFF_EFFECT_TYPE::BET_BLOCK_OVERWRITE && !isLeaving &&
      !isCovered(main_->ExpectBlock(id)))
    effects->ClearBuffEffect(1);
}

// The bubble bursts, and a wave runs the shorter way to the block that the pieces are sent to.
Routine BlockBuffEffects::RemoveBubbleAction(int32_t blockId, int32_t targetBlock) {
  const BoardBlock* target = main_->GetBlock(targetBlock);
  if (target) co_await MatchToasts::of(*main_).ShowCommonToast("aqua", "do_summon", 2);
  stage_->GetBlockAlert(blockId)->OffCurrentAlert(2);
  if (const auto bubble = partOfBlock(*stage_, blockId, "block_ani/BUBBLE")) {
    bubble->setActive(false);
    util::DelayDeactiveByEffectAlive(
        childFrom(*bubble->parent(), "BUBBLE_HIT", "Effect/Prefab/map/eff_bubble_hit"));
  }
  if (!target) co_return;
  const int32_t ahead = main_->GetBlockDist(blockId, targetBlock, true),
                behind = main_->GetBlockDist(blockId, targetBlock, false);
  const bool isForward = behind < 0 || (ahead >= 0 && ahead <= behind);
  const int32_t steps = isForward ? ahead : behind;
  float length = 0;
  if (blockId == targetBlock || steps < 1) {
    PlayAquaBubble(*target, *target, 0, isForward);
  } else {
    constexpr int32_t longWay = 12;
    length = steps < longWay ? 0.7f : 1.5f;
    PlayAquaBubble(main_->ExpectBlock(blockId), *target, length / steps, isForward);
  }
  co_await engine::seconds(length + 1);
}

void BlockBuffEffects::PlayAquaBubble(const BoardBlock& from, const BoardBlock& to, float waitTime,
                                      bool isForward) const {
  const BoardBlock* block = &from;
  for (size_t step = 0; block && step <= main_->_blocks.size(); ++step) {
    const bool isLast = block == &to;
    stage_->GetBlockEffect(block->Id())
        ->StartBuffEffect(isLast ? "Effect/Prefab/map/eff_aquacrashbig" : "Effect/Prefab/map/eff_aquacrash",
                          0, {.delayTime = step * waitTime, .useFullPath = true});
    if (isLast) return;
    block = isForward ? block->Next() : block->Prev();
  }
}

// --- a blizzard

void BlockBuffEffects::meltIce(const BlizzardEnds& blizzard) const {
  if (const auto piece = stage_->GetIngameCharacter(blizzard.playerID))
    piece->_slideState = ingame_character::SlideState::NONE;
  for (const auto& block : main_->_blocks) showPart(stage_->GetRegion(block->Id()), blizzardIce, false);
}

void BlockBuffEffects::coverWithIce(int64_t playerID) {
  if (const auto piece = stage_->GetIngameCharacter(playerID))
    piece->_slideState = ingame_character::SlideState::NONE;
  const std::string name = blizzardIce;
  for (const auto& block : main_->_blocks)
    if (!block->IsEmpty() && block->Owner() == playerID)
      if (const auto ice = childFrom(*stage_->GetRegion(block->Id()), name, effectPath(name)))
        ice->setActive(true);
}

}  // namespace
