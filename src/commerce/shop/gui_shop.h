// The shop: the ways to the other shops at the left, the recommended products in four tabs at the right.
#pragma once

#include "commerce/shared/draw_state.h"
#include "commerce/shop/recommend_row.h"
#include "ui/guide_ctrl.h"
#include "ui/tabs.h"
#include "ui/ui_root_ex.h"

void leaveShop(const char* why);  // opens the lobby and shows the text of this key
void openSelectGacha(SelectGachaType type);

class GUIshop : public UIRootEx {
 public:
  // The values index both mallIndexOfTab and dicRecommendMallInfo_, and MAX is the size of the
  // two. A new tab goes before MAX and needs a mall number and a button in tabButtons_.
  enum SHOP_TAB_INFO {
    SHOP_TAB_PRODUCT_OF_WEEK,
    SHOP_TAB_MEMBERSHIP,
    SHOP_TAB_MATERIAL,
    SHOP_TAB_MEDAL,
    MAX
  };

  void Initialize() override;
  void Release() override;
  void Refresh();
  void SelectedTab(SHOP_TAB_INFO tab) { tabButtons_.open(tab); }
  void RefreshDayPass();
  void RefreshMileageShopNew();
  void RefreshLuxuryPoint();

 private:
  void bindButtons();
  void showTab(SHOP_TAB_INFO tab);
  void listAdverts();
  void listProducts();
  void RefreshButtonText();
  void showMyCardPack();
  void showBoxResult();
  void OnButton_btn_banner_mall();
  void OnButton_btn_gacha_mall();
  // These routines are started by Refresh or by what it calls, and their handles go into timers_.
  // One started elsewhere must be put there too, or the next Refresh won't end it.
  engine::Routine rebuildAt(int64_t time);
  engine::Routine reloadAdvertsAt(int64_t time);
  engine::Routine countMyCardPack();
  engine::Routine countSelectGacha();
  engine::Routine countBoxGacha();

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  // Adds the path that the navigation buttons share: "btn_01/new" becomes
  // "Anchor/navigation/Scroll View/table/btn_01/new".
  static std::string way(const char* below) {
    return std::string("Anchor/navigation/Scroll View/table/") + below;
  }
  Part goBtnDaypassTicketPurchased_{this, "AnchorTopRight/Ticket/Purchased"},
      goBtnDaypassTicketPurchasedExtend_{this, "AnchorTopRight/Ticket/Purchased/extension"},
      goBtnDaypassTicketPurchase_{this, "AnchorTopRight/Ticket/Purchase"},
      luxury_{this, "AnchorTopRight/luxury"}, goIconLuxury_{this, "AnchorTopRight/luxury/icon_luxury"},
      guideButton_{this, "AnchorTopLeft/btn_guide"}, empty_{this, "Anchor/recommend/empty"};
  Label lblDaypassRemainTime_{this, "AnchorTopRight/Ticket/Purchased/lblRemainDay"},
      lblLuxury_{this, "AnchorTopRight/luxury/lblMileage"}, mllTitle_{this, "Anchor/recommend/title/Label"};
  // The marks, locks and times lie below their buttons, so hiding btn_04 or btn_06 hides what
  // belongs to it as well.
  Part goMyPack_{this, way("btn_01")}, goMyPackNew_{this, way("btn_01/new")},
      goMyPackLock_{this, way("btn_01/lock")}, bannerMall_{this, way("btn_02")},
      goBtnShop_{this, way("btn_03")}, drawsNew_{this, way("btn_03/new")},
      goBtnShop_LevelLock_{this, way("btn_03/level_lock")}, luxuryMallButton_{this, way("btn_04")},
      goBtnConfirm_Disable_{this, way("btn_04/disable")}, goBtnConfirm_new_{this, way("btn_04/new")},
      selectGacha_{this, way("btn_05")}, goSelectGachaTime_{this, way("btn_05/time")},
      goSelectGachaLock_{this, way("btn_05/lock")}, boxGachaButton_{this, way("btn_06")},
      boxGachaTime_{this, way("btn_06/time")};
  Label goMyPackNormal_{this, way("btn_01/label_desc")}, lblMyPackRemainTime_{this, way("btn_01/time/time")},
      lblMyPackEvent_{this, way("btn_01/event/label")}, selectTime_{this, way("btn_05/time/time")},
      boxTime_{this, way("btn_06/time/time")};
  Bound<GuideCtrl> guideCtrl_{this, "Anchor/Guide"};
  Rows<ITEM_recommendshop_list> gridReuse_{this, "Anchor/recommend/Scroll View",
                                           "Prefab/RECOMMEND_SHOP_LIST"};
  Tabs<SHOP_TAB_INFO> tabButtons_{this,
                                  {{SHOP_TAB_PRODUCT_OF_WEEK, "Anchor/recommend/tabs/btn_tab_week"},
                                   {SHOP_TAB_MEMBERSHIP, "Anchor/recommend/tabs/btn_tab_membership"},
                                   {SHOP_TAB_MATERIAL, "Anchor/recommend/tabs/btn_tab_material"},
                                   {SHOP_TAB_MEDAL, "Anchor/recommend/tabs/btn_tab_medal"}}};

  // One list for each tab, emptied and filled by Refresh. Adverts and products share the element
  // type; listAdverts sets _adsInfo, while products are added from their mall entry alone.
  std::array<std::vector<ADS_MALL_INFO>, MAX> dicRecommendMallInfo_;
  // The countdowns and reloads of the last Refresh, which the next one ends before it starts its
  // own.
  std::vector<engine::RoutineHandle> timers_;
  // Whether the mileage mall has entries. RefreshMileageShopNew sets it, and the luxury mall's
  // button reads it at the tap.
  bool isExistConfirmGacha_ = false;
};
