/*
 * Runs the controls beside the dice list and passes the player's choices on to the screen, which
 * orders and filters the list. Initialize ties the buttons to the owner, and showControlsOf and
 * showSort then match them to the tab and the order in use. The level reward runs apart from this,
 * on its own countdown.
 */
#include "collection/dice/list_panel.h"

#include "collection/dice/dice_requests.h"
#include "collection/dice/gui_dice.h"
#include "items/owned/inventory.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"

namespace {

const TemplateClass<GUIDiceRight> registered{"GUIDiceRight", "DICE_UI_RIGHT"};

// Each key has two neighbouring states, ascending and then descending. Key 2 gives NEW_ASCENDING +
// 4, and its descending state is one more.
int32_t ascendingBy(size_t key) {
  return UIDefine::SORT_STATE::NEW_ASCENDING + 2 * static_cast<int32_t>(key);
}

}  // namespace

void GUIDiceRight::Initialize(GUIdice& owner) {
  for (size_t key = 0; key < sorts_.size(); ++key)
    items::onTap(*sorts_[key], owner, [&owner, key] { owner.OnButton_btn_sort(ascendingBy(key)); });
  for (const Filter* filter : {&ableEnchant, &ableHole})
    items::onTap(*filter->button, owner, [&owner, filter] {
      // Flipped before the refresh, so that the list is rebuilt with the new setting.
      filter->set(!filter->isOn());
      owner.RefreshDice();
    });
  items::onTap(*goBtnLevelReward_, *this, [this] {
    // The visible alert decides what a tap does: claim the reward, or only explain it.
    if (goLevelRewardAlert_->active())
      NetworkProcess::Send_CG_DICE_REWARD_LEVEL();
    else
      PopupManager::ShowPopupEx({.popupType = PopupType::DICE_POPUP_LEVEL_REWARD_GUIDE});
  });
  SetScrollEnable(true);  // a lesson that was skipped may have stopped it
}

void GUIDiceRight::showControlsOf(DICE_STATE tab, bool isHoleChosen) {
  const bool carves = tab == DICE_STATE::HOLE;
  ableEnchant.button->setActive(tab == DICE_STATE::ENCHANT);
  ableHole.button->setActive(carves && !isHoleChosen);
  sorts_[byGrade]->setActive(!carves);
  sorts_[byAbility]->setActive(carves && isHoleChosen);
  controls_->reposition();
}

void GUIDiceRight::showSort(int32_t sortState) {
  for (size_t key = 0; key < sorts_.size(); ++key) {
    UIDefine::SortButton button;
    button.Init(*sorts_[key]);
    const bool isUsed = sortState == ascendingBy(key) || sortState == ascendingBy(key) + 1;
    button.SetEnable(isUsed);
    if (isUsed) button.SetArrowUp(sortState == ascendingBy(key));
  }
}

void GUIDiceRight::SetScrollEnable(bool on) {
  if (UIGridReuse* grid = rows.grid()) grid->ScrollView()->setEnabled(on);
}

// While no reward is due, the countdown calls this method again when it ends. Once one is due, the
// countdown must stop, because it writes to the same label as the text below.
void GUIDiceRight::RefreshDiceGrade() {
  const bool isDue = dice::isLevelRewardDue();
  goLevelRewardAlert_->setActive(isDue);
  if (!isDue)
    return untilReward_.until(inventory()._diceRewardLevelReceiveTime, Countdown::clock,
                              [this] { RefreshDiceGrade(); });
  untilReward_.stop();
  lblLevelRewardTime_->setText(text::of("dice_level_reward_receive"));
}
