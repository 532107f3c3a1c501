/*
 * Drives the list side of the equipment screen: its buttons, its words when empty, and the switch
 * between pieces and imprinting materials. It keeps no state of the step or the sorting itself but
 * asks the owning screen for both, and passes taps back to it. The two SetGridPrefab methods are
 * counterparts: each shows one view, hides the other and sets what the sort buttons do.
 */
#include "collection/goods/goods_right.h"

#include "collection/goods/gui_goods.h"
#include "data/records/rows_imprint.h"
#include "ui/kit.h"
#include "ui/not_open_yet.h"
#include "ui/popup_types.h"

using enum GOODS_STATE;

static const TemplateClass<GUIGoodsRight> registered{"GUIGoodsRight", "GOODS_UI_RIGHT"};

// The steps are tested from special to general; those not named get the plain words for an empty
// list.
static const char* whyEmpty(GOODS_STATE state) {
  if (state == SMELT) return "goods_list_no_kit";
  if (isAnyOf(state, TRANSCEND_SELECT, IMPRINT_SELECT)) return "goods_list_none_grown";
  return isAnyOf(state, EQUIP, EQUIP_LOCK) ? "goods_list_none_owned" : "goods_list_empty";
}

void GUIGoodsRight::Initialize() {
  items::onTap(*goBtnLock_, *this, [this] { owner().OnButton_btn_lock_message(); });
  items::onTap(*goBook_, *this, [] { showAskedPopup({.popupType = PopupType::GOODS_BOOK}); });
  items::onTap(*goBookImprint_, *this,
               [] { showAskedPopup({.popupType = PopupType::IMPRINT_BOOK, .arg = ImprintType::Goods}); });
  SetScrollEnable(true);  // a lesson that was skipped may have stopped it
}

void GUIGoodsRight::Refresh() {
  const GOODS_STATE state = owner()._State();
  const bool imprints = isAnyOf(state, IMPRINT_SELECT, IMPRINT_SELECT_MATERIAL);
  goBook_->setActive(!imprints);
  goBookImprint_->setActive(imprints);
  goBtnLock_->setActive(isAnyOf(state, EQUIP, EQUIP_LOCK, EQUIP_SELECT));
  // The button is visible in three states but lit only in lock mode.
  TabButton(goBtnLock_.get()).SetOn(state == EQUIP_LOCK);
  emptyText_->setText(text::of(whyEmpty(state)));
}

void GUIGoodsRight::SetScrollEnable(bool flag) {
  // Without a grid there is nothing to stop, and the call has no effect.
  if (UIGridReuse* grid = rows.grid()) grid->ScrollView()->setEnabled(flag);
}

void GUIGoodsRight::SetGridPrefab_ItemGoodslarge() {
  goods_->setActive(true);
  materials_->object().setActive(false);
  sorts.show(owner()._sortState());
  // Takes the sort buttons back from the materials, so that a tap orders only the pieces again.
  sorts.onTap([this](int32_t state) { owner().Sort(state); });
}

ImprintShelf& GUIGoodsRight::SetGridPrefab_ImprintMaterial() {
  goods_->setActive(false);
  materials_->object().setActive(true);
  // Sorted at once, so that the materials appear in the order already chosen for the pieces.
  materials_->Sort(owner()._sortState());
  sorts.onTap([this](int32_t state) {
    // The screen is told as well, which keeps its sort state in step with the order of the
    // materials.
    owner().Sort(state);
    materials_->Sort(state);
  });
  return *materials_;
}
