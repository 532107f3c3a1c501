/*
 * Shows a block's mission item and the ways it appears and is picked up. Initialize must come
 * first: it chooses the one child that fits the block, keeps its sprite and hides the whole item.
 * The two start routines show it again, and Hide ends it with the block's pick-up effect.
 */
#include "modes/world_run/board/run_mission_item.h"

#include "data/settings/mode_settings.h"
#include "engine/assets.h"
#include "modes/world_run/board/block_run.h"
#include "ui/find.h"

using engine::Ref;
using engine::Routine;

namespace {
const engine::ComponentClass<RunMissionItem> registered{"RunMissionItem"};
}  // namespace

void RunMissionItem::Initialize(int32_t eBlockRun) {
  eBlockRun_ = eBlockRun;
  for (const Mission& mission : missions) {
    if (!mission.onGo) continue;
    const bool isThis = mission.eBlockRun == eBlockRun;
    mission.onGo->setActive(isThis);
    if (!isThis) continue;
    if (const auto picture = mission.onGo->inChildren<engine::SpriteRenderer>(true))
      sprite_ = picture->sprite();
  }
  // Hides only the parent; the chosen child stays active, so SetActive(true) is enough later.
  SetActive(false);
}

void RunMissionItem::Hide(const BlockRun& block) {
  SetActive(false);
  block.ShowPickUpEffect();
}

void RunMissionItem::ShowNumberTwinkle() const {
  if (const auto player = ani()) player->play("ani_run_number");
}

Routine RunMissionItem::PlayStart(Ref<BlockRun> block) {
  SetActive(true);
  if (const auto player = ani()) player->play("ani_run_start");
  co_await engine::seconds(util::LoadSo<WorldRunSo>().DELAY_FOCUS_BLOCK / 1000.0);
  // The block may have gone during the wait.
  if (block) block->ShowFocusEffect();
}

Routine RunMissionItem::PlayStartByEradicateDevil(Ref<BlockRun> block, int32_t selectedindex) {
  SetActive(true);
  const auto devil = util::FindChildRecursive(object(), "eff_devil");
  if (devil) devil->setActive(false);
  const auto comes = block && block->_effectMountGo
                         ? engine::assets::instantiate("Prefab/Run/Effect/eff_run_devil_mission",
                                                       block->_effectMountGo.get())
                         : nullptr;
  co_await engine::seconds(1);
  // All items play the arrival, but only the one on the selected block then shows its devil.
  if (block && block->_index == selectedindex) {
    if (devil) devil->setActive(true);
    if (const auto player = ani()) player->play("ani_run_devil_act");
  }
  co_await engine::seconds(0.5);
  if (comes) comes->destroy();
}
