#include "match/effects/arrival_effects.h"

#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_story.h"
#include "match/board/match_stage.h"
#include "match/board/scenery.h"
#include "match/board/stage_parts.h"
#include "match/buffs/character_buff_effects.h"
#include "match/buffs/lasting_looks.h"
#include "match/buffs/status_marks.h"
#include "match/core/block_filters.h"
#include "match/core/drop_items.h"
#include "match/core/match_views.h"
#include "match/core/players_on.h"
#include "match/core/story_match.h"
#include "match/core/theme_trait.h"
#include "match/core/turn_dice.h"
#include "match/effects/block_highlight.h"
#include "match/effects/move_effects.h"
#include "match/effects/toll_labels.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/popups/match_toasts.h"
#include "ui/awaited_motions.h"

using engine::Routine;
using Block = BoardBlock;

namespace {

const engine::ComponentClass<ArrivalEffects> registered{"ArrivalEffects"};
const MatchView<ArrivalEffects> matchView{ViewOrder::arrivalEffects};

}  // namespace

void ArrivalEffects::created() {
  main_ = ingame_main::of(*this);
  stage_ = object().get<MatchStage>();
  stage_->arrived.listen(*this, [this](int64_t playerID) {
    main_->moment(GiftWithinReach{playerID, main_->ExpectPlayer(playerID).CurrentBlockId()});
    start(arrive(playerID), "arrive");
    PlayBlockAnimationAtArriveBlock(main_->ExpectPlayer(playerID));
    tellStoryOfArrival(playerID);
  });
}

void ArrivalEffects::tellStoryOfArrival(int64_t playerID) const {
  using Type = STORY_INGAME_SCRIPT_TYPE;
  const int64_t mover = storyActor(*main_, playerID);
  const int32_t block = main_->ExpectBlock(main_->ExpectPlayer(playerID).CurrentBlockId()).BlockType();
  if (block == Block::BT_RESORT)
    tellStory(*main_, Type::ARRIVE_RESORT, {mover});
  else if (block == Block::BT_GOLD_COW)
    tellStory(*main_, Type::GOLD_COW, {mover});
  else
    tellStory(*main_, Type::ARRIVE_BLOCK, {mover, block});
}

void ArrivalEffects::play(int64_t playerID, std::string_view animation) {
  start(stage_->PlayCharAnimation(playerID, std::string(animation), true));
}

Routine ArrivalEffects::arrive(int64_t playerID) {
  const Player& player = main_->ExpectPlayer(playerID);
  const Block& block = main_->ExpectBlock(player.CurrentBlockId());
  if (answersArrivals(block)) {
    if (holds(block, BUFF_TYPE::BFT_RESERVED_GET_2)) start(stirConquest(block), "stirConquest");
    if (main_->_currentTurnUserId == playerID) {
      co_await showArrivalBuff(player, block);
      // If the turn has changed meanwhile, the arrows are for the next player.
      if (main_->_currentTurnUserId == playerID && !throwsOneDie(*main_, player))
        object().get<BlockHighlight>()->VisibleBlockArrow(nullptr);
    }
    const auto ice =
        main_->_blizzardCurPlayerID == playerID ? partOfBlock(*stage_, block.Id(), blizzardIce) : nullptr;
    if (ice && ice->activeInHierarchy())
      object().get<TollLabels>()->ShowBlockTollUIByDice(false);  // the piece slides on
  }
  reactTo(block, player);
  const auto isBeaten = [&](const auto& other) { return !main_->IsSameTeam(other->PlayerID(), playerID); };
  const auto effects = stage_->GetCharEffect(playerID);
  if (effects && player.GetBuffInfo().buffType == BUFF_TYPE::BFT_CEREMONY &&
      std::ranges::any_of(playersOn(*main_, block.Id()), isBeaten))
    effects->StartBuffEffect("eff_skill_1st_is_mine", 0, {.aniStr = "eff_skill_1st_is_mine_01"});
}

// The effect takes the slot of the conquest's mark. The mark comes back while its buff lasts.
Routine ArrivalEffects::stirConquest(const Block& block) {
  const int slot = lookOfBuff(BUFF_TYPE::BFT_RESERVED_GET_2)->slot;
  const auto effects = stage_->GetBlockEffect(block.Id());
  if (!effects) co_return;
  co_await effects->StartBuffEffect("eff_skill_RemotelyConquest_2", slot);
  const BUFF_INFO* left = block.GetBuffControl().GetBuffByType(BUFF_TYPE::BFT_RESERVED_GET_2);
  if (left && effects && !effects->CurBuffEffect(slot)) putOn(*stage_, block.Id(), left->buffType, *left);
}

// What the mover's own buff does with the block where the move has ended.
Routine ArrivalEffects::showArrivalBuff(const Player& player, const Block& block) {
  const auto onPiece = stage_->GetCharEffect(player.PlayerID());
  const auto onBlock = stage_->GetBlockEffect(block.Id());
  if (!onPiece || !onBlock) co_return;
  const bool isOwn = block.Owner() == player.PlayerID(), isCity = block.BlockType() == Block::BT_DEAL;
  switch (player.GetBuffInfo().buffType) {
    case BUFF_TYPE::BFT_CITY_TOUR:
      if (isCity || block.BlockType() == Block::BT_PRISON) break;
      EnlargeBuffUI(*stage_, player.PlayerID());
      co_await onBlock->StartBuffEffect("eff_skill_City_Visit");
      break;
    case BUFF_TYPE::BFT_POWER_BUILD:
      if (!isCity) break;
      EnlargeBuffUI(*stage_, player.PlayerID());
      co_await onPiece->StartBuffEffect("eff_skill_PowerBuild2");
      break;
    case BUFF_TYPE::BFT_CRAPSHOOT_OF_DUVEV:
      if (!isOwn || main_->CurTurnPhase != ingame_main::TURN_PHASE::DICE_PHASE) break;
      EnlargeBuffUI(*stage_, player.PlayerID());
      co_await onPiece->StartBuffEffect("eff_skill_CrapshootOfDuvev_2");
      break;
    case BUFF_TYPE::BFT_MARIONETTE:
    case BUFF_TYPE::BFT_MARIONETTE_CLEAR_TURNEND:
      for (const auto& city : main_->_blocks) {
        if (!isCityOf(*city, player.PlayerID())) continue;
        const auto effects = stage_->GetBlockEffect(city->Id());
        if (city.get() == &block)
          effects->StartBuffEffect(BetMarks::strikesCity);
        else
          effects->ClearBuffEffect(0);
      }
      break;
    case BUFF_TYPE::BFT_AVOID_ENEMY_BLOCK_MYBLOCK_SUMMON_ENEMY:
    case BUFF_TYPE::BFT_INTO_THE_MIRROR:
      if (isOwn) onPiece->StartBuffEffect("eff_skill_IntoTheMirror");
      [[fallthrough]];
    default:
      if (!isOwn && holds(block, BUFF_TYPE::BFT_MAGIC_DOOR))
        co_await onBlock->StartBuffEffect("eff_skill_magicdoor_02");
  }
}

void ArrivalEffects::PlayBlockAnimationAtArriveBlock(const Player& player) {
  const Block& block = main_->ExpectBlock(player.CurrentBlockId());
  if (holds(block, BUFF_TYPE::BFT_ICE_BARRIER)) return;
  switch (block.BlockType()) {
    case Block::BT_REGION_BUFF:
      return dolphinJumps(*stage_, block.Id());
    case Block::BT_SELECT_TELEPORT:
      if (const char* effect = themeTrait<SuperPlayLook>(*main_).effect)
        util::DelayDestroyByEffectAlive(*stage_->_particleEffectRoot, effect);
      if (const auto light = partOfBlock(*stage_, block.Id(), "block_ani/eff_champion_superplay_on")) {
        light->setActive(false);
        util::DelayDeactiveByEffectAlive(light);
      }
      return;
    case Block::BT_BLIZZARD:
      if (const auto alerts = stage_->GetCharAlert(player.PlayerID());
          alerts && main_->_currentTurnUserId == player.PlayerID())
        alerts->OnShowAlert("INGAME_STATUS_ALERT_BLIZZARD", 2.0f);
      return;
    case Block::BT_BUFF_BLOCK:
      SoundManager::PlayEffect("FX_Lostcity_TollUp");
      MatchToasts::of(*main_).ShowCommonToastPopup("lostcity_map_ability_name_1",
                                                   "lostcity_map_ability_desc_1", 2);
      arriveRandomBlockEffect =
          playOnBlock(*stage_, block.Id(), "eff_lostcity_burf_start", "Effect/Prefab/skill/");
      return;
    case Block::BT_RESERVE_MOVE_BLOCK:
      return balloonComes(*stage_, block.Id());
    default:
      return;
  }
}

// The piece that arrives and that of the block's owner each show how they take it.
void ArrivalEffects::reactTo(const Block& block, const Player& player) {
  const int64_t id = player.PlayerID();
  if (!block.IsEmpty()) {
    if (!block.IsEnemyBlock(id)) return;
    const int32_t buff = player.GetBuffInfo().buffType;
    const bool takes = buff == BUFF_TYPE::BFT_TYRANT || buff == BUFF_TYPE::BFT_STEAL_BLOCK;
    play(block.Owner(), takes ? "bad" : "good");
    play(id, takes ? "good" : "bad");
    return;
  }
  switch (block.BlockType()) {
    case Block::BT_PRISON:
    case Block::BT_BAD_CROSS:
    case Block::BT_TAX:
      return play(id, "bad");
    case Block::BT_GOOD_CROSS:
    case Block::BT_REWARD:
    case Block::BT_GOLD_COW:
    case Block::BT_REWARD_VEY:
      return play(id, "good");
    case Block::BT_REGION_BUFF:
      return play(id, "build");
    default:
      return;
  }
}
