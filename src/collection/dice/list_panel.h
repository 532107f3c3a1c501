// The right half of the dice screen: the list with its sorts and filters, and the reward of the dice level.
// The screen decides what is listed.
#pragma once

#include "collection/dice/dice_order.h"
#include "collection/dice/large_dice.h"
#include "ui/countdown.h"
#include "ui/tab_binders.h"

class GUIdice;

class GUIDiceRight : public engine::Component {
 public:
  struct Filter {
    Filter(engine::Component* owner, const std::string& path)
        : button{owner, path}, on{owner, path + "/ico_check_on"}, off{owner, path + "/ico_check_off"} {}
    void set(bool isOn) const {
      on->setActive(isOn);
      off->setActive(!isOn);
    }
    bool isOn() const { return on->active(); }
    bool isShownOn() const { return button->active() && isOn(); }

    items::Part button, on, off;
  };

  Rows<ITEM_dice_large> rows{this, "ScrollView/ScrollView", "Prefab/GUI/Dice/ITEM_DICE_LARGE", "empty"};
  Filter ableEnchant{this, "tab/btn_able_enchant"}, ableHole{this, "tab/btn_carve"};

  void Initialize(GUIdice& owner);
  void showControlsOf(DICE_STATE tab, bool isHoleChosen);
  void showSort(int32_t sortState);
  void SetScrollEnable(bool on);
  void SetEnchantNotify(bool on) { goEnchantAlert_->setActive(on); }
  void RefreshDiceGrade();

 private:
  enum SortKey { byAge, byGrade, byAbility };  // its values are in the order of UIDefine::SORT_STATE

  BoundList<engine::Object> sorts_{this, "tab/btn_{recent,level,ability}"};
  Bound<widget::Grid> controls_{this, "tab"};
  items::Part goBtnLevelReward_{this, "btn_level_reward"}, goLevelRewardAlert_{this, "btn_level_reward/new"},
      goEnchantAlert_{this, "tab/btn_able_enchant/new"};
  Bound<widget::Label> lblLevelRewardTime_{this, "btn_level_reward/time/lb_time"};
  Countdown untilReward_{this, "btn_level_reward/time/lb_time"};
};
