// The dice screen: on the right the dice, on the left what the open tab does with them.
#pragma once

#include "collection/dice/dice_order.h"
#include "items/icons/item_parts.h"
#include "ui/guide_ctrl.h"
#include "ui/tabs.h"
#include "ui/ui_root_ex.h"

class GUIDiceEnchant;
class GUIDiceEquip;
class GUIDiceHole;
class GUIDiceRight;
class GUIDiceSell;
class ITEM_dice_large;
class UICaptureOrGuideButton;

class GUIdice : public UIRootEx {
 public:
  // --- at the start of each visit, in this order
  void GUIBind();
  void GUIInitialize();

  void SetState(DICE_STATE state);
  DICE_STATE _State() const { return state_; }

  // --- the list
  const dice::List& lstDice() const { return lstDice_; }
  void RefreshDice();
  void RefreshSelectDice(const ITEM_DICE* selected);
  void UpdateSortState();  // takes the order that the tab remembers
  void Sort();
  // The order that this key means when it is tapped first; a second tap reverses it.
  void OnButton_btn_sort(int32_t ascending);
  void SetScrollEnable(bool on);
  bool IsAbleHole();

  void showNewDust();  // called when dust was bought in a popup over this screen
  void ProcessHiddenDiceTutorial();

  // --- each is made at its first use
  GUIDiceRight& _guiDiceRight();
  GUIDiceEquip& _guiDiceEquip();
  GUIDiceEnchant& _guiDiceEnchant();
  GUIDiceSell& _guiDiceSell();
  GUIDiceHole& _guiDiceHole();

  void lateUpdate() override;

 private:
  void enter(DICE_STATE state);
  bool IsRefresh(const ITEM_DICE& kind);  // true: the list leaves this dice out
  bool isHoleChosen();
  void OnGridItemActive(ITEM_dice_large& row);
  void OnLargeItemClick(const ITEM_DICE& kind);
  UICaptureOrGuideButton& captureOrGuideButton();

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Tabs<DICE_STATE> tabs_{
      this,
      {{DICE_STATE::EQUIP, "Anchor/tab/btn_tab_equip", "Anchor/Left/pivot_dice_equip"},
       {DICE_STATE::ENCHANT, "Anchor/tab/btn_tab_enchant", "Anchor/Left/pivot_dice_enchant"},
       {DICE_STATE::HOLE, "Anchor/tab/btn_tab_transcend", "Anchor/Left/pivot_dice_transcend"},
       {DICE_STATE::SELL, "Anchor/tab/btn_tab_sell", "Anchor/Left/pivot_dice_sell"}}};
  Part right_{this, "Anchor/Right/pivot_right"}, equip_{this, "Anchor/Left/pivot_dice_equip"},
      enchant_{this, "Anchor/Left/pivot_dice_enchant"}, hole_{this, "Anchor/Left/pivot_dice_transcend"},
      sell_{this, "Anchor/Left/pivot_dice_sell"};
  Part powderMall_{this, "Anchor/tab/btn_tab_powdermall"}, guideButton_{this, "AnchorTopLeft/btn_guide"},
      corner_{this, "AnchorTopRight"};
  Label lblDiceCount_{this, "AnchorTopLeft/ticket/icon/label_count"},
      lblDiceTotalGrade_{this, "AnchorTopLeft/dice_lv/lb_lv"},
      lbl_powder_mall_refresh_remain_time_{this, "Anchor/tab/btn_tab_powdermall/on/time_count/label"};
  Bound<GuideCtrl> guideCtrl_{this, "Guide"};

  DICE_STATE state_ = DICE_STATE::NONE;
  int32_t sortState_ = 0;
  dice::List lstDice_;
  const ITEM_DICE* selectDice_ = nullptr;
  std::optional<int64_t> shownMallSeconds_;
};
