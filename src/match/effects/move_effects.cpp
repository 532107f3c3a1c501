#include "match/effects/move_effects.h"

#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "match/board/board_habits.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/buffs/tames.h"
#include "match/core/causes.h"
#include "match/core/match_rules.h"
#include "match/core/match_views.h"
#include "match/core/pet_moments.h"
#include "match/core/players_on.h"
#include "match/core/theme_trait.h"
#include "match/effects/board_moments.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/ingame_character.h"
#include "match/popups/match_offers.h"
#include "match/popups/match_toasts.h"
#include "net/messages/match_board.h"
#include "ui/awaited_motions.h"

using engine::Routine;

bool isAboutToMove(const ingame_main& main, int64_t playerID) {
  return std::ranges::any_of(
      std::array<int32_t, 3>{P_GC_MOVE_FORWARD::ID, P_GC_MOVE_BACKWARD::ID, P_GC_MOVE_TO_BLOCK::ID},
      [&](int32_t move) { return main.HasPacket(move, playerID); });
}

engine::Pending ShowPushEffect(const MatchStage& stage, int64_t playerID, int32_t nextBlockId,
                               const std::string& effectName) {
  const auto piece = stage.GetIngameCharacter(playerID);
  const auto from = piece ? stage.GetRegion(piece->CurrentBlock) : nullptr, to = stage.GetRegion(nextBlockId);
  if (!from || !to) return {};
  const engine::Vec3 here = from->worldPosition(), there = to->worldPosition();
  const std::string side = here.x < there.x ? "_l" : "_r", way = here.y < there.y ? "_down" : "_up";
  const auto effects = stage._particleEffectRoot->get<buffEffect_control>();
  const engine::Pending over = effects->StartBuffEffect("eff_skill_" + effectName + side + way);
  if (const auto& effect = effects->CurBuffEffect())
    effect->setWorldPosition(piece->object().worldPosition());
  return over;
}

void dolphinJumps(const MatchStage& stage, int32_t blockId) {
  playClips(partOfBlock(stage, blockId, "block_ani/DOLPHIN"), "ingame_summer_event_dolphin_idle_random",
            {"ingame_summer_event_dolphin_idle"});
}

namespace {

engine::Ref<engine::Object> balloonOn(const MatchStage& stage, int32_t blockId) {
  const BoardBlock* block = stage.main().GetBlock(blockId);
  const bool isPort = block && block->BlockType() == BoardBlock::BT_RESERVE_MOVE_BLOCK;
  return isPort ? partOfBlock(stage, blockId, "block_ani/HOT_AIR_BALLOON") : nullptr;
}

}  // namespace

engine::Pending balloonLeaves(const MatchStage& stage, int32_t blockId) {
  return util::WaitAnimation(balloonOn(stage, blockId), "ingame_adventure_balloon_out");
}

void balloonComes(const MatchStage& stage, int32_t blockId) {
  playClips(balloonOn(stage, blockId), "ingame_adventure_balloon_in", {"ingame_adventure_balloon_idle"});
}

void nextBalloonComes(const MatchStage& stage, int32_t blockId, int64_t leavingId) {
  const bool isAnybodyLeft = std::ranges::any_of(
      playersOn(stage.main(), blockId), [&](const auto& player) { return player->PlayerID() != leavingId; });
  if (isAnybodyLeft) balloonComes(stage, blockId);
}

std::optional<CompanionPlace> placeBehind(const MatchStage& stage, int32_t blockId) {
  const BoardBlock* block = stage.main().GetBlock(blockId);
  const BoardBlock* behind = block ? block->Prev() : nullptr;
  const auto ground = behind ? partOfBlock(stage, behind->Id(), "block_ani") : nullptr;
  const auto ahead = stage.GetRegion(blockId);
  if (!ground || !ahead) return {};
  const bool looksRight = ahead->worldPosition().x > stage.GetRegion(behind->Id())->worldPosition().x;
  return CompanionPlace{*behind, ground->worldPosition(), looksRight};
}

void hideCompanions(const MatchStage& stage, int64_t playerID) {
  Tames::of(stage).HideTameObjectWhenMove(playerID);
  stage.main().moment(PetOwnerLeaves{playerID});
}

namespace {

class MoveEffects : public engine::Component {
 public:
  void created() override;

 private:
  Routine setOff(P_GC_MOVE_FORWARD p);
  Routine announce(const Player& mover, int32_t causeType);
  void tellMapAbility(int32_t conditionType);
  Routine leaveBalloon(int64_t playerID);
  Routine showGoal(const Player& mover, const BoardBlock& goal, int32_t causeType);
  Routine beforePlacement(P_GC_MOVE_TO_BLOCK p);

  engine::Ref<const ingame_main> main_;
  engine::Ref<MatchStage> stage_;
};
const MatchView<MoveEffects> view{ViewOrder::moveEffects};

// The tames and the pet may have stayed away since an earlier move.
void bringCompanionsBack(const MatchStage& stage, int64_t playerID) {
  const Player* owner = stage.main().GetPlayer(playerID);
  if (!owner) return;
  Tames::of(stage).ShowTameObject(playerID, owner->CurrentBlockId());
  stage.main().moment(PetOwnerStays{playerID});
}

void MoveEffects::created() {
  main_ = ingame_main::of(*this);
  stage_ = object().get<MatchStage>();
  main_->before<P_GC_MOVE_FORWARD>(*this, &MoveEffects::setOff);
  main_->after<P_GC_MOVE_FORWARD>(*this, [this](const P_GC_MOVE_FORWARD& p) {
    if (const auto effects = stage_->GetCharEffect(p.playerID);
        effects && p.causeType == SKILL_TYPE::ST_WIND_RUN)
      effects->ClearBuffEffect(0);
  });
  main_->before<P_GC_MOVE_BACKWARD>(*this, [this](const P_GC_MOVE_BACKWARD& p) {
    hideCompanions(*stage_, p.playerID);
    return leaveBalloon(p.playerID);
  });
  main_->before<P_GC_MOVE_TO_BLOCK>(*this, &MoveEffects::beforePlacement);
  main_->after<P_GC_MOVE_TO_BLOCK>(*this, [this](const P_GC_MOVE_TO_BLOCK& p) {
    if (ingame_main::IsStopped(p)) bringCompanionsBack(*stage_, p.playerID);
  });
  main_->at<BlockBlessed>(*this, [this](const BlockBlessed& blessed) {
    if (const auto effects = stage_->GetBlockEffect(blessed.blockId))
      effects->StartBuffEffect("eff_skill_MovetheBlessing2");
  });
  main_->at<BountyEnded>(*this, [this](const BountyEnded& bounty) {
    if (const auto effects = stage_->GetCharEffect(bounty.playerID))
      effects->StartBuffEffect("eff_skill_BountyWanted_2");
  });
}

Routine MoveEffects::setOff(P_GC_MOVE_FORWARD p) {
  const Player* mover = main_->GetPlayer(p.playerID);
  const auto effects = stage_->GetCharEffect(p.playerID);
  if (!mover || !effects || p.step > longestWay) co_return;
  hideCompanions(*stage_, p.playerID);
  if (p.causeType == SKILL_TYPE::ST_WIND_RUN) {
    effects->StartBuffEffect("eff_skill_WindRun", 0, {.bAutoClear = false});
    co_return;
  }
  co_await announce(*mover, p.causeType);
  co_await leaveBalloon(p.playerID);
  co_await showGoal(*mover,
                    main_->ExpectBlock(main_->GetDestinationBlockID(*mover, p.step, true, p.causeType)),
                    p.causeType);
}

Routine MoveEffects::announce(const Player& mover, int32_t causeType) {
  const int64_t id = mover.PlayerID();
  const bool isByOthers = main_->_currentTurnUserId != id;
  const int32_t next = main_->ExpectBlock(mover.CurrentBlockId()).Next()->Id();
  switch (causeType) {
    case cause::buff(BUFF_TYPE::BFT_PUSH_MAN):
    case cause::buff(BUFF_TYPE::BFT_SMASHING):
      if (!isByOthers) break;
      ShowPushEffect(*stage_, id, next, "Push");
      co_await engine::seconds(0.8);
      break;
    case cause::buff(BUFF_TYPE::BFT_ROZIVAR_PUSH):
      if (!isByOthers) break;
      co_await stage_->GetCharEffect(id)->StartBuffEffect("eff_skill_PushOfRozivar_2");
      ShowPushEffect(*stage_, id, next, "MoveOfVeruzivuzavi");
      co_await engine::seconds(0.5);
      break;
    case cause::rescue:
      stage_->GetCharAlert(id)->OnShowItemAlert("INGAME_ALERT_ITEM_STATUS_RESCUE");
      break;
    case cause::startToEnemyColor:
      tellMapAbility(causeType - cause::mapCondition(0));
      break;
    default:
      break;
  }
}

void MoveEffects::tellMapAbility(int32_t conditionType) {
  if (const MAP_ABILITY_INFO* ability = tables().GetMapAbilityInfo(mapAbilityOf(*main_), conditionType))
    MatchToasts::of(*main_).TellMapAbility(*ability);
}

Routine MoveEffects::leaveBalloon(int64_t playerID) {
  const Player* mover = main_->GetPlayer(playerID);
  if (!mover) co_return;
  const int32_t here = mover->CurrentBlockId();
  co_await balloonLeaves(*stage_, here);
  nextBalloonComes(*stage_, here, playerID);
}

// Some buffs show where the piece is going.
Routine MoveEffects::showGoal(const Player& mover, const BoardBlock& goal, int32_t causeType) {
  const auto onPiece = stage_->GetCharEffect(mover.PlayerID());
  switch (mover.GetBuffInfo().buffType) {
    case BUFF_TYPE::BFT_ARRIVE_ENEMY_BLOCK:
    case BUFF_TYPE::BFT_BROKEN_BREAK:
    case BUFF_TYPE::BFT_ARRIVE_ENEMY_BLOCK_AURA_DRESS:
      co_await onPiece->StartBuffEffect(goal.IsEnemyBlock(mover.PlayerID()) ? "eff_skill_MapOfNavy_1"
                                                                            : "eff_skill_MapOfNavy_2");
      break;
    case BUFF_TYPE::BFT_FIX_POSITION:
      co_await onPiece->StartBuffEffect("eff_skill_MischiefOfRuzadavad_2");
      break;
    default:
      if (causeType == cause::buff(BUFF_TYPE::BFT_WHAT_A_LUCKY))
        co_await stage_->GetBlockEffect(goal.Id())->StartBuffEffect("eff_skill_target_block");
  }
}

Routine MoveEffects::beforePlacement(P_GC_MOVE_TO_BLOCK p) {
  if (themeTrait<BoardHabits>(*main_).placesAsChosen) hideChoosingAlert(*stage_, p.playerID);
  co_await main_->moment(PlacementNears{p.causeType});
  if (!ingame_main::IsStopped(p) && main_->GetBlock(p.blockID)) hideCompanions(*stage_, p.playerID);
}

}  // namespace
