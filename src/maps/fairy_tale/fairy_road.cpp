/*
 * Shows the fairy's road: the look of its blocks, the fairy who hops or warps along them, the dice
 * she suggests and how far she can get on her turn. When the board has such a road, created builds
 * her and subscribes to the match's messages; the handlers then read block data from the model and
 * find the objects in stones_ by block id. Walks and warps are routines that set isMoving_ at
 * their start and clear it through endMove, and update hides the suggestion in between.
 */
#include "maps/fairy_tale/fairy_road.h"

#include "core/sound_manager.h"
#include "engine/assets.h"
#include "engine/sprite_renderer.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/board_markers.h"
#include "match/core/match_rules.h"
#include "match/core/turn_dice.h"
#include "match/effects/block_highlight.h"
#include "match/effects/toll_labels.h"
#include "match/pieces/dice_control.h"
#include "match/pieces/gaits.h"
#include "net/messages/map_fairy_tale.h"
#include "ui/awaited_motions.h"
#include "ui/board_sounds.h"

using engine::Routine;
using engine::SpriteRenderer;
using engine::Vec3;

namespace {

const engine::ComponentClass<FairyRoad> registered{"FairyRoad"};

const std::string folder = "Prefab/Map_Block/map_instance/fairytale/";
constexpr int32_t diceFaces = 6;

}  // namespace

const ingame_main& FairyRoad::main() const { return stage_->main(); }

bool FairyRoad::isFairyTurn() const { return main().state<TurnDice>().isFairyTurn; }

Vec3 FairyRoad::spawnPosition(int32_t id) const {
  return stones_[id].region->findDeep("char_mount")->worldPosition();
}

void FairyRoad::created() {
  stage_ = object().get<MatchStage>();
  for (const auto& link : numberFairyRoad(main())) stones_.push_back({link->object()});
  // Without a road nothing is built or subscribed, and update stops at the empty dice_.
  if (stones_.empty()) return;
  creature_ = engine::assets::instantiate(folder + "MapCreature_FairyTale", stage_->_goMapBlock.get());
  figure_ = creature_->find("render_object");
  dice_ = creature_->find("fairy_dice");
  cursor_ =
      engine::assets::instantiate(folder + "INGAME_CURSOR_ARRIVAL_FAIRYTALE", stage_->_goMapBlock.get());
  cursor_->setActive(false);

  main().showState.listen(*this, &FairyRoad::showAsItIs);
  main().at<FairyBlockChanges>(*this, &FairyRoad::showChange);
  main().at<FairyWalks>(*this, &FairyRoad::PlayMoveCo);
  main().at<FairyWarps>(*this, &FairyRoad::PlayWrapCo);
  main().at<ReachAsked>(*this, &FairyRoad::showReach);
  main().at<TurnBegan>(*this, [this](const TurnBegan&) {
    for (Stone& stone : stones_) SetDark(stone, false);
  });
  // The block is read from the model and not from the message, so this has to run after the model
  // has taken the message in.
  main().after<P_GC_FAIRY_TALE_CONTINUE_INFO>(
      *this, [this](const P_GC_FAIRY_TALE_CONTINUE_INFO&) { SetStartBlock(model().currentBlockId); });
}

void FairyRoad::showAsItIs() {
  for (const FairyTaleBlock& block : model().blocks) dress(block);
  SetStartBlock(model().currentBlockId);
  // Clears isMoving_ too, as otherwise the suggested dice would stay hidden.
  endMove();
}

// While the player can roll for themselves, she shows how far she will walk on her own.
void FairyRoad::update() {
  if (!dice_) return;
  const dice_control& roll = *stage_->_diceControl;
  const int32_t face = model().suggestedDice;
  const bool isDue = face >= 1 && face <= diceFaces && !isMoving_ && !isFairyTurn() && roll.IsActive() &&
                     !roll.IsRollBtnLock.get();
  // The face is left alone once the suggestion is no longer due, so the closing clip still shows
  // the last number.
  if (isDue)
    dice_->find("main/face")->get<SpriteRenderer>()->setPicture("common/dice_" + std::to_string(face));
  // Goes on only when the state flips, so that a clip plays once and not on each frame.
  if (std::exchange(isSuggesting_, isDue) == isDue) return;
  dice_->setActive(true);
  playClips(dice_, isDue ? "ingame_alert_in" : "ingame_alert_out");
}

// --- blocks

void FairyRoad::dress(const FairyTaleBlock& block) const {
  const Place region = stones_[block.Id].region, light = region->get<FairyBlockLink>()->AbilityGO;
  light->setActive(block.IsActive);
  std::string picto = block.pictoName();
  // A start block without a picture of its own gets the home; for other blocks an empty name
  // leaves the present picture as it is.
  if (picto.empty() && block.IsStartBlock()) picto = "tale_home";
  if (!picto.empty())
    region->find("block_ani/name")->get<SpriteRenderer>()->setPicture("fairy_tale/" + picto);
}

void FairyRoad::showChange(FairyBlockChanges change) {
  dress(model().blocks[change.id]);
  // A change that is not news only redraws the block, without effect or chime.
  if (!change.isNews) return;
  util::DelayDestroyByEffectAlive(
      engine::assets::instantiate("Effect/Prefab/map/eff_Fairy_activate", stones_[change.id].region.get()));
  SoundManager::PlayEffect("FX_Fairy_Chime");
}

void FairyRoad::ShowFinisher() {
  for (const FairyTaleBlock& block : model().blocks) {
    Stone& stone = stones_[block.Id];
    // A block that already has its effect is skipped, or a second call would lose hold of the
    // first one and HideFinisher could not remove it.
    if (block.IsActive && !block.IsBad() && !stone.finisher)
      stone.finisher = engine::assets::instantiate("Effect/Prefab/map/eff_Fairy_levelup", stone.region.get());
  }
}

void FairyRoad::HideFinisher() {
  for (Stone& stone : stones_)
    if (const Place effect = std::exchange(stone.finisher, {})) effect->destroy();
}

void FairyRoad::SetDark(Stone& stone, bool isDark) {
  if (std::exchange(stone.isDark, isDark) != isDark) ChangeObjectDark(*stone.region, isDark);
}

void FairyRoad::showReach(const ReachAsked& asked) {
  // Answered even when the reach is being hidden, so the asker learns whether this turn belongs to
  // the road.
  asked.isTaken = isFairyTurn();
  const bool isShown = asked.isShown && asked.isTaken;
  // Darkens the whole road first, and the loop below lifts the blocks in reach out of it. When
  // nothing is to be shown, the same line brightens all of them.
  for (Stone& stone : stones_) SetDark(stone, isShown);
  if (!isShown) return;
  for (const auto& number : asked.numbers) number->setActive(false);
  int32_t at = model().currentBlockId;
  for (int32_t dice = 1; dice <= diceFaces && dice <= std::ssize(asked.numbers); ++dice) {
    // Follows the links and not the ids: dice 1 lands on the Next of the current block, dice 2 on
    // the Next of that one.
    at = model().blocks[at].Next;
    SetDark(stones_[at], false);
    TollLabels::pinNumber(*asked.numbers[dice - 1], *stones_[at].region, dice,
                          model().blocks[at].isDangerous ? TollLabels::Risk::toll : TollLabels::Risk::none);
  }
}

// --- the fairy

void FairyRoad::SetStartBlock(int32_t id) const { creature_->setWorldPosition(spawnPosition(id)); }

void FairyRoad::endMove() {
  isMoving_ = false;
  playClips(figure_, "idle");
}

Routine FairyRoad::PlayMoveCo(FairyWalks walk) {
  const std::string gait = carryingClips(walk.step);
  isMoving_ = true;
  // Without this, the routine still hiding the cursor would switch it off in the middle of the new
  // walk.
  stop("cursor");  // it may still be leaving the last walk's goal
  cursor_->setActive(true);
  // The model already holds the block where the walk ends, while the fairy herself is put back to
  // walk.from.
  cursor_->setWorldPosition(stones_[model().currentBlockId].region->worldPosition());
  playClips(cursor_, "ingame_cursor_arrival_appear", {"ingame_cursor_arrival_idle"});
  SetStartBlock(walk.from);
  co_await util::WaitAnimation(figure_, gait + "ready");
  for (int32_t passed = 0, at = walk.from; passed < walk.step; ++passed) {
    at = model().blocks[at].Next;
    const Vec3 goal = spawnPosition(at);
    // A walk of 3 plays "do", "do", "last", and playStep gets the steps still to go: 2, 1, 0.
    const std::string clip = gait + (passed + 1 == walk.step ? "last" : "do");
    // The figure is mirrored when the next block lies to the left.
    figure_->setScale({goal.x < creature_->worldPosition().x ? -1.0f : 1.0f, 1, 1});
    // The clip is started but not awaited yet, so she moves while it plays. The move takes the
    // length of the "do" clip even on the last hop; awaiting the hop afterwards lets a longer clip
    // end.
    const engine::Pending hop = util::WaitAnimation(figure_, clip);
    co_await util::MovePosition(*creature_, goal, lengthOf(figure_, {gait + "do"}));
    playClips(stones_[at].region, "ingame_block_step");
    playStep(walk.step - passed - 1);
    co_await hop;
  }
  // Runs by itself under a name, so the walk ends without waiting for the cursor and the next walk
  // can stop it.
  start(util::DelayDeactiveByAnimation(cursor_, "ingame_cursor_arrival_disappear"), "cursor");
  endMove();
}

Routine FairyRoad::playPortal(int32_t id) const {
  const Place portal =
      engine::assets::instantiate("Effect/Prefab/map/eff_Fairy_portal", stones_[id].region.get());
  SoundManager::PlayEffect("FX_Ingame_Warp");
  co_await util::WaitAnimation(portal, "eff_portal");
  // The portal is checked again because it may have gone during the wait.
  if (portal) portal->destroy();
}

Routine FairyRoad::PlayWrapCo(FairyWarps warp) {
  // Set here already, since the first portal plays before PlayStartWrapCo would set it.
  isMoving_ = true;
  co_await playPortal(warp.from);
  co_await PlayStartWrapCo();
  co_await playPortal(warp.to);
  // She is moved between the two warp clips, after the second portal has played.
  SetStartBlock(warp.to);
  co_await PlayFinishWrapCo();
}

Routine FairyRoad::PlayStartWrapCo() {
  isMoving_ = true;
  co_await util::WaitAnimation(figure_, "warp_open");
}

Routine FairyRoad::PlayFinishWrapCo() {
  co_await util::WaitAnimation(figure_, "warp_close");
  endMove();
}
