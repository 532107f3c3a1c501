// The dice level is the sum of the stars of all dice. Each level offers three rewards, of which the server
// draws one.
#include "data/records/rows_dice.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "items/owned/inventory.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/guide_popup.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"

namespace {

// The sum of the stars is itself the key of the table. The result is null when there is no row for
// it, and both popups test for that.
const DICE_LEVEL_REWARD_INFO* rewardsOfLevel() {
  return tables()._diceLevelRewardInfoMap.find(inventory().GetTotalDiceGrade());
}

std::string pictureOf(const REWARD_ITEM_INFO& reward) {
  return StringManager::GetTextureNameFromItemType(reward.reward_ItemType, reward.reward_iteminfoID);
}

// Compares the amount as well, so the same item in another quantity counts as a different reward.
bool areSame(const REWARD_ITEM_INFO& a, const REWARD_ITEM_INFO& b) {
  return a.reward_ItemType == b.reward_ItemType && a.reward_iteminfoID == b.reward_iteminfoID &&
         a.reward_iteminfo_value == b.reward_iteminfo_value;
}

// Flashes the level's first two rewards, with a surprise box in place of the drawn one, and ends on that. It
// can't be closed before.
class POPUP_dice_popup_level_reward : public PopupWith<REWARD_ITEM_INFO> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    backButtonEvent_ = BackButtonController::Keep(*this, [] {});
    lblItem_->setText(strings().GetItemCountString(arg(), false));
    // The last icon is kept for the drawn reward, and those before it show the level's rewards by
    // position.
    const size_t last = textureIcon_.size() - 1;
    if (const DICE_LEVEL_REWARD_INFO* level = rewardsOfLevel())
      for (size_t i = 0; i < last; ++i)
        if (!areSame(level->reward[i], arg())) textureIcon_[i]->setPath(pictureOf(level->reward[i]));
    if (arg().reward_ItemType > 0) textureIcon_[last]->setPath(pictureOf(arg()));
    start(Co_WaitAnimation());
  }

 private:
  // Both buttons appear only after the clip. The back key is released before InitBack ties it and
  // the OK button to closing.
  engine::Routine Co_WaitAnimation() {
    items::hide(goBtnInfo_, goBtnOk_);
    co_await util::WaitAnimation(engine::Ref<engine::Object>(animation_), "dice_level_reward");
    goBtnInfo_->setActive(true);
    goBtnOk_->setActive(true);
    items::onTap(*goBtnInfo_, *this,
                 [this] { openChild({.popupType = PopupType::DICE_POPUP_LEVEL_REWARD_GUIDE}); });
    dropBackKey();
    InitBack([this] { Close(); }, "btn_ok");
  }

  BoundList<widget::Texture> textureIcon_{this, "item/pivot/item/icon_0{1..3}"};
  Bound<widget::Label> lblItem_{this, "item/pivot/item/lb_item"};
  items::Part animation_{this, "item/pivot/item"}, goBtnInfo_{this, "btn_info"}, goBtnOk_{this, "btn_ok"};
};
const Popup<POPUP_dice_popup_level_reward> reveal{"POPUP_dice_popup_level_reward"};

class POPUP_dice_popup_level_reward_guide : public POPUP_GuideBase {
 public:
  void OnInitialized() override {
    POPUP_GuideBase::OnInitialized();
    const DICE_LEVEL_REWARD_INFO* level = rewardsOfLevel();
    // Without a row for this level the popup keeps the texts it was built with.
    if (!level) return;
    lblTitle_->setText(text::of("dice_level_reward_Lv", level->level));
    // Runs over the row's rewards, while the labels and icons are bound for three, so a row must
    // not hold more than that.
    for (size_t i = 0; i < level->reward.size(); ++i) {
      lblReward_[i]->setText(strings().GetItemCountString(level->reward[i], false));
      ITEM_alltype_icon::at(*icons_[i]).Initialize(level->reward[i]);
    }
  }

 private:
  Bound<widget::Label> lblTitle_{this, "reward/label_title"};
  BoundList<widget::Label> lblReward_{this, "reward/grid/reward_{1..3}/lb_reward"};
  BoundList<engine::Object> icons_{this, "reward/grid/reward_{1..3}/item/PI_Icon"};
};
const Popup<POPUP_dice_popup_level_reward_guide> guide{"POPUP_dice_popup_level_reward_guide"};

}  // namespace
