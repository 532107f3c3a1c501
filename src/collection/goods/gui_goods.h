// The equipment screen. Its state says which tab is open, which step of it, and so what the list offers and
// what a tap in it does; each tab's left side is a GoodsPanel.
#pragma once

#include "collection/goods/goods_right.h"
#include "items/draw_shop.h"
#include "ui/guide_ctrl.h"
#include "ui/tabs.h"
#include "ui/ui_root_ex.h"

class GUIgoods : public UIRootEx {
 public:
  enum class Tab { equip, enchant, transcend, imprint, sell };

  GoodsStep step;  // to change its state, call `SetState`

  void Initialize() override;
  void Release() override;

  GOODS_STATE _State() const { return step.state; }
  void SetState(GOODS_STATE state);  // entering the first step of a tab clears what was chosen there
  void openTab(Tab tab) { tabs_.open(tab); }
  template <class Panel = GoodsPanel>
  engine::Ref<Panel> panel() {  // the panel of the open tab
    return tabs_.panel<Panel>(tabs_.current());
  }
  void OnButton_btn_lock_message();

  // --- the list
  GUIGoodsRight& _guiGoodsRight() const { return *right_; }
  const GoodsList& _lstGoods() const { return right_->rows.all(); }
  void RefreshGoods();  // builds the list again, at the same scroll position
  void showCount();
  void Sort(int32_t sortState);
  int32_t _sortState() const { return sortState_; }
  void scrollToTop() { right_->rows.scrollTo(0, UIGridReuse::TOP); }
  void takeFromList(const GoodsPtr& goods);
  void AddGoods_RemovedGoods(GoodsPtr goods);  // puts a piece that was taken out back at the end of the list

  // --- the draw
  void ActiveGachaPopup(bool isActive);
  bool IsEnableGachaPopup() const { return popupGacha_.isOpen(); }
  void refreshDraw() { popupGacha_.refresh(); }
  void OnFinishGacha(std::span<const USER_ITEM_GOODS> records, int32_t minRateId, int32_t lowestRateId);

  // --- for tutorials, which play without the server
  USER_ITEM_GOODS AddDummyGoodsByForce(int64_t seq, int32_t id, int32_t grade, int64_t exp, int64_t limitTime,
                                       int32_t tutorialOrder);
  void SetScrollEnable(bool flag) { right_->SetScrollEnable(flag); }
  void OnReceive_GC_SMELT_GOODS(int64_t oldSeq, const USER_ITEM_GOODS& userItemInfo);

 private:
  void hearReplies();
  void enter(Tab tab);
  void buildList(bool enchantKitsFirst);
  void OnGridItemActive(ITEM_goods_large_list& row) const;
  void OnLargeItemClick(const GoodsPtr& goods);
  void setLockMode(bool isOn);
  engine::Routine CoDirectionSmelt(int64_t madeSeq, bool isEdition);
  void SetParentMembershipBalloon();
  int32_t guideContent() const;

  Tabs<Tab> tabs_{this,
                  {{Tab::equip, "Anchor/tab/btn_tab_equip", "Anchor/Left/pivot_goods_equip",
                    "Prefab/GUI/Goods/GOODS_UI_EQUIP", "GUIGoodsEquip"},
                   {Tab::enchant, "Anchor/tab/btn_tab_enchant", "Anchor/Left/pivot_goods_enchant",
                    "Prefab/GUI/Goods/GOODS_UI_ENCHANT", "GUIGoodsEnchant"},
                   {Tab::transcend, "Anchor/tab/btn_tab_transcend", "Anchor/Left/pivot_goods_transcend",
                    "Prefab/GUI/Goods/GOODS_UI_TRANSCEND", "GUIGoodsTranscend"},
                   {Tab::imprint, "Anchor/tab/btn_tab_imprint", "Anchor/Left/pivot_goods_imprint",
                    "Prefab/GUI/Goods/GOODS_UI_IMPRINT", "GUIGoodsImprint"},
                   {Tab::sell, "Anchor/tab/btn_tab_sell", "Anchor/Left/pivot_goods_sell",
                    "Prefab/GUI/Goods/GOODS_UI_SELL", "GUIGoodsSell"}}};
  Bound<GUIGoodsRight> right_{this, "Anchor/Right"};
  Bound<widget::Label> lblGoodsCount_{this, "AnchorTopLeft/count/ico_gold/lblCount"};
  items::Part goBtnExtend_{this, "AnchorTopLeft/count/btn_extend"},
      guideButton_{this, "AnchorTopLeft/btn_guide"}, goLockMessage_{this, "LockMessage"},
      corner_{this, "AnchorTopRight"}, shareReward_{this, "AnchorTopRight/cpature_reward"},
      shareLogo_{this, "ScrrenShotLogo"}, smelting_{this, "smelting"},
      goMembershipNormalPivot_{this, "Anchor/Left/MEMBERSHIP_BALLOON_PIVOT"},
      goMembershipPivotTranscend_{this, "Anchor/Left/MEMBERSHIP_BALLOON_PIVOT_TRANSCEND"};
  BoundList<engine::Object> lockExits_{this, "LockMessage/boxcollider{1..2}"};
  BoundList<widget::Texture> smeltPictures_{this, "smelting/goods/good{1..2}"};
  Bound<GuideCtrl> guideCtrl_{this, "Guide"};
  HostedDrawShop popupGacha_{this, "Prefab/GOODS_UI_GACHA"};
  engine::Ref<GoodsPanel> shownPanel_;
  int32_t sortState_ = 0;
  GoodsPtr smelted_;  // the piece that is being smelted, as it was before
};
