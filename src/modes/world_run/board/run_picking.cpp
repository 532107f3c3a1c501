// What lies on the ring's blocks, and touching them.
#include "data/records/rows_world_run.h"
#include "data/tables/data_manager.h"
#include "engine/input.h"
#include "engine/physics.h"
#include "modes/world_run/board/block_run.h"
#include "modes/world_run/board/run_controller.h"
#include "modes/world_run/board/run_mission_item.h"
#include "modes/world_run/board/world_map_run_ctrl.h"
#include "modes/world_run/shared/world_run_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "widgets/event_camera.h"

using engine::Ref;
using engine::Routine;
using engine::Vec2;
using BLOCK = BLOCK_RUN_INFO::BLOCK;
using Kind = BLOCK_RUN_INFO::Kind;

namespace {

constexpr double twinkleDelay = 2.4;  // while the toast is read

// The block has to carry a mission item; callers check that first.
void playStart(const Ref<BlockRun>& block) {
  const auto& item = block->_runMissionItem;
  item->SetActive(true);
  item->start(item->PlayStart(block), "PlayStart");
}

// The first number that had to be collected before this one and still lies there; none when none was skipped.
Ref<BlockRun> skippedNumber(const std::vector<Ref<BlockRun>>& blocks, int32_t number) {
  const auto find = [&](int32_t id) -> Ref<BlockRun> {
    for (const auto& block : blocks)
      if (block->_blockRunInfo && block->_blockRunInfo->ID == id) return block;
    return nullptr;
  };
  // A number whose block is not on this board never counts as skipped.
  const auto isOpen = [](const Ref<BlockRun>& block) {
    return block && !ownRun().IsCollected(block->_index);
  };
  const Ref<BlockRun> one = find(BLOCK::BLOCK_NUMBER_1), two = find(BLOCK::BLOCK_NUMBER_2);
  // On number 2 only number 1 can have been left out.
  if (number == BLOCK::BLOCK_NUMBER_2) return isOpen(one) ? one : nullptr;
  // On number 3 the answer depends on number 2 first. With 1 and 2 both open the result is 1, with
  // only 2 open it is 2, and with 2 collected it is none.
  if (number != BLOCK::BLOCK_NUMBER_3 || !one || !isOpen(two)) return nullptr;
  return isOpen(one) ? one : two;
}

}  // namespace

// --- touching

Vec2 RunController::GetPosition() {
  // Vec2() stands for no new touch. A finger that stays down is no longer in the phase began, so
  // one press is reported once and not in each frame.
  const auto touches = engine::Input::get().touches();
  return touches.empty() || touches.front().phase != engine::TouchPhase::began ? Vec2()
                                                                               : touches.front().position;
}

bool RunController::IsTouchCancel(Vec2 touchPos, std::initializer_list<std::string_view> gameObjectNames) {
  // True only if the hit lies on a widget and that object's own name is in the list; names of its
  // parents are not looked at.
  const widget::Hit hit = widget::hitTest(touchPos);
  return hit.object && hit.onWidget && std::ranges::count(gameObjectNames, hit.object->name()) != 0;
}

std::vector<Ref<BlockRun>> RunController::BlocksAt(Vec2 touchPos) const {
  std::vector<Ref<BlockRun>> blocks;
  const auto camera = MainCamera();
  if (!camera) return blocks;
  // Colliders lie in the world, so the touch is converted by the main camera, and only the layers
  // of that camera are searched. Without a camera the result is empty.
  const engine::Vec3 place = camera->screenToWorld({touchPos.x, touchPos.y, 0});
  // The collider may sit on a child, hence the search through the parents. Overlapping blocks are
  // all returned, and a block hit through two colliders appears twice.
  for (const auto& collider : engine::collidersAt({place.x, place.y}, camera->layers))
    if (const auto block = collider->object().inParents<BlockRun>()) blocks.push_back(block);
  return blocks;
}

// A touch on a block tells what it does, unless something of the screen lies over it.
void RunController::update() {
  // Touches count only between turns: P_GC_WORLD_RUN_TURN_END_Update and the error routine set
  // Idle again.
  if (!hasBegun_ || eState != EState::Idle || isChangingStage_) return;
  const Vec2 touch = GetPosition();
  // Until the hud has supplied hasLiftedCard no touch is taken, and the check for it has to stand
  // before the call. While a card is lifted, the touch belongs to the card.
  if (touch == Vec2() || widget::hitTest(touch).onWidget || !hud.hasLiftedCard || hud.hasLiftedCard()) return;
  for (const auto& block : BlocksAt(touch)) events.blockTouched(block);
}

// --- mission items

void RunController::SetActiveMissionItemByHaveItems(bool isActive) {
  // Concerns the blocks already collected; the item objects stay there and are only switched on or
  // off.
  for (const int32_t index : ownRun().blockIndexes)
    if (const auto block = GetBlockRunByIndex(index); block && block->_runMissionItem)
      block->_runMissionItem->SetActive(isActive);
}

void RunController::PlayHaveMissionItemAsync() {
  for (const int32_t index : ownRun().blockIndexes)
    if (const auto block = GetBlockRunByIndex(index); block && block->_runMissionItem) playStart(block);
}

// Shows the items not yet collected in the order of the ring. Since it waits between them, callers
// may start it beside other routines.
Routine RunController::PlayNoHaveMissionItemAsync() {
  for (int32_t i = 0; i < USER_WORLD_RUN_INFO_RX::blockCount; ++i) {
    const auto block = GetBlockRunByIndex(i);
    if (!block || !block->_runMissionItem) continue;
    if (block->_runMissionItem->eBlockRun() == BLOCK::BLOCK_ERADICATE_DEVIL) {
      const int32_t devil = ownRun().missionEradicateDevilBlockIndex;
      // Of the blocks with a devil item, only the one that the run data names gets its devil, and
      // without a pause.
      if (i != devil) continue;
      RunMissionItem& item = *block->_runMissionItem;
      item.SetActive(true);
      item.start(item.PlayStartByEradicateDevil(block, devil), "PlayStart");
    } else if (!ownRun().IsCollected(i)) {
      // Lets the items appear one after the other: five open ones take 1.5 seconds.
      co_await engine::seconds(0.3);
      // Asked again after the pause, since the item may have been collected or its block replaced
      // meanwhile.
      if (block && block->_runMissionItem && !ownRun().IsCollected(i)) playStart(block);
    }
  }
}

// Numbers count only in their order: whoever skips one is shown which.
Routine RunController::ShowMissionNumberItemTwinkle() {
  const MISSION_RUN_INFO* mission = ownRun().GetMissionInfo();
  const auto at = GetCurrentBlockRun();
  if (!mission || mission->mission != MISSION_RUN_INFO::Number || !at || !at->_blockRunInfo) co_return;
  const Ref<BlockRun> skipped = skippedNumber(_worldMapRunCtrl->_blockRuns, at->_blockRunInfo->ID);
  if (!skipped) co_return;

  // Two texts are enough, because skippedNumber() returns only number 1 or number 2.
  const bool isOne = skipped->_blockRunInfo->ID == BLOCK::BLOCK_NUMBER_1;
  PopupManager::ShowToastTitleByStringManager(
      "worldrun_no_gain_number_title", isOne ? "worldrun_no_gain_1_number" : "worldrun_no_gain_2_number",
      Toasts::TOAST::TITLE_COMMON);
  co_await engine::seconds(twinkleDelay);
  // The block or its item may have gone during the wait.
  if (skipped && skipped->_runMissionItem) skipped->_runMissionItem->ShowNumberTwinkle();
}

// --- other things

void RunController::ShowBlockFocusEffect() {
  for (const auto& block : _worldMapRunCtrl->_blockRuns)
    if (block->_blockRunInfo && block->_blockRunInfo->kind == Kind::Item &&
        !ownRun().IsCollected(block->_index))
      block->ShowFocusEffect();
}

void RunController::ShowBlockRewardItem() {
  const MAP_RUN_INFO* map = ownRun().GetMapInfo();
  // The reward is laid out only while it is uncollected; HideBlockRewardItem() asks the opposite,
  // so the collected index has to be stored before that call.
  if (!map || ownRun().IsCollected(map->rewardBlockIndex)) return;
  if (const auto block = GetBlockRunByIndex(map->rewardBlockIndex)) block->InitializeRewardItem();
}

void RunController::HideBlockRewardItem() {
  const MAP_RUN_INFO* map = ownRun().GetMapInfo();
  if (!map || !ownRun().IsCollected(map->rewardBlockIndex)) return;
  const auto block = GetBlockRunByIndex(map->rewardBlockIndex);
  if (!block) return;
  block->ShowPickUpEffect();
  block->DestroyRewardItem();
  // Without a row for this stage the item still disappears, only the toast is missing.
  // P_GC_WORLD_RUN_CLEAR_MISSION_Update waits for this kind of popup to close.
  if (const BLOCK_REWARD_RUN_INFO* reward = tables().FindBlockRewardRunInfo(ownRun().stage))
    PopupManager::ShowPopupEx(
        {.popupType = PopupType::INGAME_POPUP_EVENT_TOAST, .arg = reward->rewardItemInfo, .isLock = false});
}

void RunController::PlayHalfHalf() {
  // An entry above 0 marks a block that was changed; the others are passed over.
  for (int32_t i = 0; i < USER_WORLD_RUN_INFO_RX::blockCount; ++i)
    if (const auto block = GetBlockRunByIndex(i); block && ownRun().halfHalfBlocks[i] > 0)
      block->DirectionHalfHalf();
}
