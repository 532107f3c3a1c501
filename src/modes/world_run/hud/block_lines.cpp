/*
 * Marks blocks on the board in two ways: lines for blocks that can be chosen, and numbers for
 * blocks that the cards in the hand would reach. The marks are made once in Initialize and
 * afterwards only switched on and off, while lateUpdate keeps placing them over their blocks. A
 * line belongs to the block with its index, whereas the numbers form a pool from which a block
 * gets whichever is free. The numbers follow the run's events; the lines wait for calls to the
 * Show methods and Close.
 */
#include "modes/world_run/hud/block_lines.h"

#include "match/camera_control.h"
#include "modes/world_run/board/block_run.h"
#include "modes/world_run/board/world_map_run_ctrl.h"
#include "modes/world_run/shared/world_run_manager.h"
#include "text/format.h"
#include "widgets/make.h"
#include "widgets/measure.h"

using engine::Object;
using engine::Ref;
using engine::Tween;
using engine::Vec3;

namespace {

const engine::ComponentClass<UIRunBlockLineController> lines{"UIRunBlockLineController"};
const engine::ComponentClass<UIRunMovableDiceNumController> numbers{"UIRunMovableDiceNumController"};
const engine::ComponentClass<UIRunMovableDiceNum> number{"UIRunMovableDiceNum"};

constexpr float lift = 0.2f;   // of a block that can be chosen
constexpr float above = 0.1f;  // of a number over its block
constexpr float growTime = 0.15f;

void place(Object& mark, const Object& over, float higher = 0) {
  const Vec3 spot = widget::seenFrom(over.worldPosition(), over, mark);
  mark.setWorldPosition({spot.x, spot.y + higher, 0});
}

}  // namespace

// --- blocks to choose from

void UIRunBlockLineController::Initialize(RunController& run) {
  runCtrl_ = run;
  if (!run._worldMapRunCtrl) return;
  // The blocks have to exist by now, since their count decides how many lines are made.
  for (size_t i = 0; i < run._worldMapRunCtrl->_blockRuns.size(); ++i) {
    const auto line = widget::addTemplate(object(), "Prefab/INGAME_BLOCK_LINE");
    // Stops instead of skipping one: a gap would put each later line at the index of the wrong
    // block.
    if (!line) return;
    line->setActive(false);
    blockLines_.push_back(line);
  }
}

void UIRunBlockLineController::show(const Ref<BlockRun>& block) {
  // A line that is already on means a block that is already lifted. With 24 blocks and a distance
  // of 12, ShowSide reaches the opposite block from both directions, and it must rise by 0.2 only
  // once because Close lowers it once.
  if (!block || block->_index >= std::ssize(blockLines_) || blockLines_[block->_index]->active()) return;
  blockLines_[block->_index]->setActive(true);
  block->CanSelect = true;
  block->object().setPosition(block->object().position() + Vec3(0, lift, 0));
}

// No block has the index -1, so none is left out.
void UIRunBlockLineController::ShowAll() { ShowAllExceptionSelf(-1); }

void UIRunBlockLineController::ShowAllExceptionSelf(int32_t currentIndex) {
  for (int32_t i = 0; i < std::ssize(blockLines_); ++i)
    if (i != currentIndex) show(runCtrl_->GetBlockRunByIndex(i));
}

void UIRunBlockLineController::ShowForward(int32_t currentIndex, int32_t distance) {
  Ref<BlockRun> at = runCtrl_->GetBlockRunByIndex(currentIndex);
  for (int32_t i = 0; at && i < distance; ++i) {
    // Steps before showing, so the count starts at the neighbour: from 22 a distance of 3 marks
    // 23, 0 and 1.
    at = at->Next();
    show(at);
  }
}

void UIRunBlockLineController::ShowBackward(int32_t currentIndex, int32_t distance) {
  Ref<BlockRun> at = runCtrl_->GetBlockRunByIndex(currentIndex);
  for (int32_t i = 0; at && i < distance; ++i) {
    at = at->Prev();
    show(at);
  }
}

void UIRunBlockLineController::ShowSide(int32_t currentIndex, int32_t distance) {
  ShowForward(currentIndex, distance);
  ShowBackward(currentIndex, distance);
}

void UIRunBlockLineController::Close() {
  for (int32_t i = 0; i < std::ssize(blockLines_); ++i) {
    // Only blocks with an active line were lifted; lowering the others would sink them below their
    // place.
    if (!blockLines_[i]->active()) continue;
    blockLines_[i]->setActive(false);
    const Ref<BlockRun> block = runCtrl_->GetBlockRunByIndex(i);
    if (!block) continue;
    block->CanSelect = false;
    block->object().setPosition(block->object().position() - Vec3(0, lift, 0));
  }
}

void UIRunBlockLineController::lateUpdate() {
  if (!runCtrl_ || !runCtrl_->MainCamera()) return;
  for (int32_t i = 0; i < std::ssize(blockLines_); ++i) {
    if (!blockLines_[i]->active()) continue;
    const Ref<BlockRun> block = runCtrl_->GetBlockRunByIndex(i);
    if (!block || !block->_characterMountGo) continue;
    place(*blockLines_[i], *block->_characterMountGo);
    // Fits the line to the size at which the block appears.
    const float size = scaleOnBoard(*block->_characterMountGo, *blockLines_[i]);
    blockLines_[i]->setScale({size, size, 1});
  }
}

// --- steps

void UIRunMovableDiceNum::On(Ref<BlockRun> block, int32_t number) {
  // The block is dereferenced below, so callers must not pass null.
  blockRun_ = block;
  numLabel_->setText(text::format("{0}", number));
  dangerGo_->setActive(block->disturbs());
  safetyGo_->setActive(!block->disturbs());
  object().setActive(true);
  object().setScale({});
  Tween::scale(object(), {1, 1, 1}, growTime).start();
  // Puts the number over its new block at once, since a reused mark still stands over the previous
  // one.
  lateUpdate();
}

void UIRunMovableDiceNum::Off() { object().setActive(false); }

void UIRunMovableDiceNum::lateUpdate() {
  if (blockRun_) place(object(), blockRun_->object(), above);
}

void UIRunMovableDiceNumController::Initialize(RunController& run) {
  runCtrl_ = run;
  // A mark that can't be made is simply left out, because no mark is bound to a particular block.
  for (int32_t i = 0; i < USER_WORLD_RUN_INFO_RX::blockCount; ++i)
    if (const auto mark = widget::addTemplate(object(), "Prefab/INGAME_ALERT_MOVABLE_DICE_NUM"))
      movableBlockNumbers_.emplace_back(mark->getOrAdd<UIRunMovableDiceNum>());
  Off();
  run.events.stageSetUp.listen(*this, &UIRunMovableDiceNumController::OnAll);
  run.events.turnEnds.listen(*this, &UIRunMovableDiceNumController::OnAll);
  run.events.cardUsed.listen(*this, [this](CARD_RUN_DATA) { Off(); });
  // Adds the number for this card to those already showing, unlike OnAll, which starts afresh.
  run.events.reachGrows.listen(*this, [this](CARD_RUN_DATA card) { On(run::cardInfo(card.cardRunInfoID)); });
}

void UIRunMovableDiceNumController::Off() {
  for (const auto& mark : movableBlockNumbers_) mark->Off();
}

void UIRunMovableDiceNumController::OnAll() {
  // Frees the whole pool first; marks left on would be passed over below and show outdated steps.
  Off();
  std::vector<int32_t> shown;
  for (const CARD_RUN_DATA& card : worldRun().userWorldRunInfo.cardRunDatas) {
    // Equal cards reach the same block, so a hand of two equal cards and a different one asks for
    // two numbers, not three.
    if (std::ranges::count(shown, card.cardRunInfoID)) continue;
    shown.push_back(card.cardRunInfoID);
    On(run::cardInfo(card.cardRunInfoID));
  }
}

void UIRunMovableDiceNumController::On(const CARD_RUN_INFO* card) {
  // Cards that don't move the character by steps have no number to show.
  if (!card || !run::isMovable(*card)) return;
  const auto block = runCtrl_->GetBlockRunByIndex(RunController::GetIndexByMoveCount(card->value));
  const auto free =
      std::ranges::find_if(movableBlockNumbers_, [](const auto& mark) { return !mark->object().active(); });
  // With no free mark left, or no such block, the card goes without a number.
  if (block && free != movableBlockNumbers_.end()) (*free)->On(block, card->value);
}
