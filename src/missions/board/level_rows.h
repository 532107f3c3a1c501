// The page of the rewards for levels: those for everybody, and those of the package.
#pragma once

#include "data/records/rows_mission.h"
#include "items/icons/item_parts.h"
#include "ui/countdown.h"
#include "ui/rows.h"

// Template "Prefab/COMMON_POPUP_MISSION_LEVEL_LIST".
class Mission_LevelUpPackageList : public ListRow<LEVELUP_PACKAGE_INFO> {
 public:
  void Show(const LEVELUP_PACKAGE_INFO& row) override;

  static bool IsIng(const LEVELUP_PACKAGE_INFO& row);       // its level lies ahead
  static bool IsComplete(const LEVELUP_PACKAGE_INFO& row);  // the reward was taken
  static bool CanReceive(const LEVELUP_PACKAGE_INFO& row) { return !IsIng(row) && !IsComplete(row); }

 private:
  void take();

  using Part = items::Part;
  Part icon_{this, "PI_ICON"}, _specialGo{this, "special_mission"}, _normalGo{this, "normal_mission"},
      _buttonLockGo{this, "BUTTON/lock"}, _buttonOnGo{this, "BUTTON/btn_on"}, touch_{this, "BUTTON/btn_on/background"},
      effect_{this, "BUTTON/btn_on/eff"}, _buttonOffGo{this, "BUTTON/btn_off"},
      _buttonCompleteGo{this, "BUTTON/btn_payment_complete"};
  Bound<widget::Label> _nameML{this, "name"}, _desML{this, "des"};
};

class Mission_LevelUpPackage : public engine::Component {
 public:
  void created() override;
  void Refresh();
  void askToBuy();

 private:
  using Label = Bound<widget::Label>;
  using Part = items::Part;
  Rows<Mission_LevelUpPackageList> normal_{this, "normal/ScrollView", "Prefab/COMMON_POPUP_MISSION_LEVEL_LIST"},
      special_{this, "special/ScrollView", "Prefab/COMMON_POPUP_MISSION_LEVEL_LIST"};
  Label _beforePurchaseGuide1ML{this, "special/text/text1"}, _beforePurchaseGuide2ML{this, "special/text/text2"},
      _afterrPurchaseGuideML{this, "special/text/text3"}, _beforePriceML{this, "special/Button_Buy/btn_purchase_iap/btn_prev_price/lbl_price"},
      _priceML{this, "special/Button_Buy/btn_purchase_iap/lbl_price"}, _bottomGuideML{this, "label_provide"};
  Countdown _timeML{this, "special/time/time"};
  Part _timeGo{this, "special/time"}, _buttonBuyGo{this, "special/Button_Buy"},
      buyTouch_{this, "special/Button_Buy/btn_purchase_iap"};
};
