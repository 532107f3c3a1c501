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
  // Its level was reached. Rewards of the package have to be bought as well.
  static bool CanReceive(const LEVELUP_PACKAGE_INFO& row) { return !IsIng(row) && !IsComplete(row); }

 private:
  void take();

  using Part = items::Part;
  Part icon_{this, "PI_ICON"}, specialGo_{this, "special_mission"}, normalGo_{this, "normal_mission"},
      buttonLockGo_{this, "BUTTON/lock"}, buttonOnGo_{this, "BUTTON/btn_on"},
      touch_{this, "BUTTON/btn_on/background"}, effect_{this, "BUTTON/btn_on/eff"},
      buttonOffGo_{this, "BUTTON/btn_off"}, buttonCompleteGo_{this, "BUTTON/btn_payment_complete"};
  Bound<widget::Label> nameML_{this, "name"}, desML_{this, "des"};
};

class Mission_LevelUpPackage : public engine::Component {
 public:
  void created() override;
  void Refresh();
  void askToBuy();

 private:
  void showRows();
  void showSums();
  void showSale();

  using Label = Bound<widget::Label>;
  using Part = items::Part;
  Rows<Mission_LevelUpPackageList> normal_{this, "normal/ScrollView",
                                           "Prefab/COMMON_POPUP_MISSION_LEVEL_LIST"},
      special_{this, "special/ScrollView", "Prefab/COMMON_POPUP_MISSION_LEVEL_LIST"};
  Label beforePurchaseGuide1ML_{this, "special/text/text1"},
      beforePurchaseGuide2ML_{this, "special/text/text2"}, afterPurchaseGuideML_{this, "special/text/text3"},
      beforePriceML_{this, "special/Button_Buy/btn_purchase_iap/btn_prev_price/lbl_price"},
      priceML_{this, "special/Button_Buy/btn_purchase_iap/lbl_price"}, bottomGuideML_{this, "label_provide"};
  Countdown timeML_{this, "special/time/time"};
  Part timeGo_{this, "special/time"}, buttonBuyGo_{this, "special/Button_Buy"},
      buyTouch_{this, "special/Button_Buy/btn_purchase_iap"};
};
