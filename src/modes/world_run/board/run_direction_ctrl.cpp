/*
 * Plays the effects, sounds and waits that go with a move or a warp. PlayDirection is the entry:
 * it first awaits what the current block's type shows, through PlayCurrentBlockDirection, and then
 * picks the effect of the cause by `eDirection` and timing. An awaited effect holds up the
 * caller's move or warp, while one that is only started runs beside it. Effects go on the block,
 * on the HUD's center or, through onScreen, on its effects layer, and where that place is absent
 * the effect is left out.
 */
#include "modes/world_run/board/run_direction_ctrl.h"

#include "core/sound_manager.h"
#include "data/records/rows_world_run.h"
#include "data/settings/mode_settings.h"
#include "engine/assets.h"
#include "engine/tween.h"
#include "modes/world_run/board/block_run.h"
#include "modes/world_run/board/character_run_ctrl.h"
#include "modes/world_run/board/run_controller.h"
#include "modes/world_run/board/world_map_run_ctrl.h"
#include "net/messages/world_run.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "ui/popup_manager.h"
#include "widgets/label.h"

using engine::Object;
using engine::Ref;
using engine::Routine;
using Direction = WORLD_RUN_DIRECTION;
using Type = BLOCK_RUN_INFO::Type;

namespace {

const engine::ComponentClass<RunDirectionCtrl> registered{"RunDirectionCtrl"};

const std::string effects = "Prefab/Run/Effect/";

// Waits for the first part of the effect, which goes on by itself.
Routine showFor(Ref<BlockRun> block, std::string effect, int milliseconds) {
  // Without a block there is no wait either, so the caller goes straight on.
  if (!block) co_return;
  util::DelayDestroyByEffectAlive(block->object(), effects + effect);
  // The settings give milliseconds; dividing by 1000.0 keeps the fraction, so 1500 waits 1.5
  // seconds.
  co_await engine::seconds(milliseconds / 1000.0);
}

engine::Pending show(const Ref<BlockRun>& block, std::string_view effect) {
  return block ? util::DelayDestroyByEffectAlive(block->object(), effects + std::string(effect))
               : engine::Pending();
}

}  // namespace

// Needs the RunController on the same object. The methods below use runCtrl_ without testing it.
void RunDirectionCtrl::created() { runCtrl_ = object().get<RunController>(); }

Routine RunDirectionCtrl::PlayDirection(int32_t eDirection, ETiming eTiming, int32_t distance,
                                        Block preBlockRun) {
  const Block block = runCtrl_->GetCurrentBlockRun();
  if (!block) co_return;
  co_await PlayCurrentBlockDirection(eTiming, block, distance);

  const WorldRunSo& times = util::LoadSo<WorldRunSo>();
  // A warp has two halves: `leaves` on the block it starts from and `arrives` on its target,
  // before the character is seen there.
  const bool leaves = eTiming == ETiming::BeforeTeleport, arrives = eTiming == ETiming::BeforeWrapClose;
  const bool warps = leaves || arrives;
  switch (eDirection) {
    case Direction::BLOCK_JUMP:
      // Distance 0 before a move means that there is nowhere to jump, and a toast says so. Any
      // other distance is shown as a number, before a move as well as before a teleport.
      if (eTiming == ETiming::BeforeMove && distance == 0)
        PopupManager::ShowToastByStringManager("worldrun_summon_not_jump");
      else if ((eTiming == ETiming::BeforeMove || leaves) && distance != 0)
        co_await PlayRunPictoEffect(distance);
      break;
    case Direction::BLOCK_TORNADO:
      if (warps) co_await showFor(block, "eff_run_tornado", times.DELAY_BLOCK_TORNADO);
      break;
    case Direction::BLOCK_PRECIPICE:
      // Only started, so the warp goes on at once; on arrival the delay from the settings is
      // awaited.
      if (leaves) show(block, "eff_rock_block_start");
      if (arrives) co_await showFor(block, "eff_rock_block", times.DELAY_EFF_ROCK_BLOCK);
      break;
    case Direction::CARD_TELEPORT_ALL:
      if (warps) show(block, "run_card_summon");
      break;
    case Direction::CARD_TELEPORT_SIDE_3:
      if (warps) co_await showFor(block, "run_card_teleport", times.DELAY_CARD_TELEPORT_SIDE_3);
      break;
    case Direction::CARD_FIND_BACK_NEAREST_HELP_BOCK:
      // Leaving plays on the block itself. Arriving needs `preBlockRun`, since by then the current
      // block is the target.
      if (leaves) co_await show(block, "run_card_backstart");
      if (arrives) co_await ShowWayBack(preBlockRun, block);
      break;
    case Direction::CARD_FIND_FORWARD_NEAREST_ITEM_BLOCK:
      if (warps) co_await show(block, "run_card_treasure");
      break;
    case Direction::BLOCK_TELEPORT:
      // Shares the tornado's delay, so a change of that setting alters both.
      if (warps) co_await showFor(block, "eff_teleport_block", times.DELAY_BLOCK_TORNADO);
      break;
    default:
      break;  // the block has shown it all
  }
}

Routine RunDirectionCtrl::PlayCurrentBlockDirection(ETiming eTiming, Block block, int32_t distance) {
  const bool isAfter = eTiming == ETiming::AfterMove || eTiming == ETiming::AfterTeleport;
  const bool isBefore = eTiming == ETiming::BeforeMove || eTiming == ETiming::BeforeTeleport;
  // A block without a row counts as Empty, which neither switch below names, so it shows nothing.
  const Type type = block->_blockRunInfo ? block->_blockRunInfo->type : Type::Empty;
  // These types are settled before the test for `isAfter`, as their effects don't belong to the
  // time after a move. BeforeWrapClose is neither before nor after.
  switch (type) {
    case Type::TwoForward:
    case Type::OneBackWard:
      if (!isBefore || distance == 0) co_return;
      SoundManager::PlayEffect("Run_5_ForBackMoveBlock");
      co_await PlayRunPictoEffect(distance);
      // A step back shows its number first and then the push, one after the other.
      if (type == Type::OneBackWard) co_await ShowPushEffectAsync();
      co_return;
    case Type::Jump:
      SoundManager::PlayEffect("Run_6_JumpBlock");
      co_return;
    case Type::Angel:
      SoundManager::PlayEffect("Run_4_LuckyCard");
      co_return;
    case Type::Tornado:
      SoundManager::PlayEffect("Run_7_TranpBlock");
      co_return;
    default:
      break;
  }
  // What follows is the effect of having landed on the block, so it waits until the move or
  // teleport is over.
  if (!isAfter) co_return;
  switch (type) {
    case Type::ActionPoint:
      co_await FlyPower();
      break;
    case Type::RollBack:
    case Type::Devil:
      if (runCtrl_->hud.center)
        co_await util::DelayDestroyByEffectAlive(
            *runCtrl_->hud.center,
            effects + (type == Type::Devil ? "eff_devil_block" : "eff_rollback_block"));
      break;
    case Type::Trap:
      co_await show(block, "eff_trap_block");
      break;
    case Type::Pickpocket:
      co_await show(block, "eff_point_block");
      break;
    case Type::Stop:
      co_await ShowStop();
      break;
    case Type::ResetEradicateDevil:
      co_await ShowDevilReset();
      break;
    default:
      break;
  }
}

// --- on the screen

Ref<Object> RunDirectionCtrl::onScreen(std::string_view path) const {
  // Null without the effects layer or the template. The effect belongs to the caller, who has to
  // destroy it.
  if (!runCtrl_->hud.effects) return nullptr;
  const auto effect = engine::assets::instantiate(effects + std::string(path), runCtrl_->hud.effects.get());
  if (effect) effect->setWorldPosition({});
  return effect;
}

// How far the character goes: "+2", "-1".
Routine RunDirectionCtrl::PlayRunPictoEffect(int32_t distance) const {
  if (!runCtrl_->hud.center) co_return;
  const auto picto = engine::assets::instantiate("Prefab/Run/Map/run_picto_eff", runCtrl_->hud.center.get());
  if (!picto) co_return;
  // to_string writes the minus itself, so only the plus is added; 0 would stay a plain "0".
  if (const auto number = util::GetComponent<widget::Label>(*picto, "number"))
    number->setText((distance >= 1 ? "+" : "") + std::to_string(distance));
  if (const auto clip = picto->get<WaitAnimationAsync>()) co_await clip->PlayAnimationAsync();
}

// A power flies from the middle of the screen to the button that takes it.
Routine RunDirectionCtrl::FlyPower() const {
  const auto power = onScreen("eff_action_block");
  if (!power) co_return;
  if (const auto player = power->get<engine::ClipPlayer>()) player->play("ani_run_action");
  // The clip gets 0.533 seconds before the jump, which takes 0.66. The wait of 0.666 below lets it
  // land before powerChanged() is raised, so the display changes as the power arrives. After 0.666
  // more the effect goes, 1.865 seconds after it came.
  co_await engine::seconds(0.533);
  const WorldRunSo& settings = util::LoadSo<WorldRunSo>();
  if (power && runCtrl_->hud.drawButton)
    engine::Tween::jump(*power, runCtrl_->hud.drawButton->worldPosition(),
                        settings.ACTION_POINT_JUMP_POWER * power->worldScale().y, 1, 0.66f,
                        engine::Space::world)
        .ease(settings.ACTION_POINT_JUMP_EASE)
        .start();
  co_await engine::seconds(0.666);
  runCtrl_->events.powerChanged();
  co_await engine::seconds(0.666);
  if (power) power->destroy();
}

Routine RunDirectionCtrl::ShowStop() const {
  const auto stop = onScreen("eff_run_stop_block");
  // Waits the full time even when the effect could not be made, so the pace of the turn stays the
  // same.
  co_await engine::seconds(2.5);
  if (stop) stop->destroy();
}

Routine RunDirectionCtrl::ShowDevilReset() const {
  const auto reset = onScreen("eff_devil_reset_block");
  if (const auto player = reset ? reset->get<engine::ClipPlayer>() : nullptr)
    co_await engine::until([player] { return !player || !player->playing(); });
  if (reset) reset->destroy();
}

// --- on the board

Routine RunDirectionCtrl::ShowPushEffectAsync() const {
  const auto walker = runCtrl_->_characterRunCtrl;
  // Asks the walker for its block, because GetCurrentBlockRun may already give the one where the
  // move ends.
  const Block at = walker ? runCtrl_->GetBlockRunByIndex(walker->CurrentBlockID()) : nullptr;
  if (!at) co_return;
  const engine::Vec3 here = at->object().worldPosition(), next = at->Next()->object().worldPosition();
  // The name tells where the next block lies. From the start the ring leads to smaller x and
  // greater y, which gives "l_up".
  const std::string side = here.x < next.x ? "r" : "l", height = here.y < next.y ? "up" : "down";
  const auto effect =
      engine::assets::instantiate("Effect/Prefab/skill/eff_skill_Push_" + side + "_" + height, &object());
  if (effect) effect->setWorldPosition(walker->object().worldPosition());
  util::DelayDestroyByEffectAlive(effect);
  co_await engine::seconds(0.8);
}

// Shows the way from the block behind the one that was left, back to where the character is now.
Routine RunDirectionCtrl::ShowWayBack(Block from, Block to) const {
  // The block that was left is skipped. If Prev counts down, a warp from 10 to 7 shows 9, 8 and 7,
  // each after the delay of the one before.
  Block block = from ? from->Prev() : nullptr;
  const int delay = util::LoadSo<WorldRunSo>().DELAY_CARD_FIND_BACK_NEAREST_HELP_BOCK;
  // The limit is one round without the starting block, so the loop ends even if `to` is never met.
  for (size_t i = 1; i < runCtrl_->_worldMapRunCtrl->_blockRuns.size() && block; ++i) {
    co_await showFor(block, "run_card_backstep", delay);
    if (block == to) co_return;
    block = block->Prev();
  }
}
