#include "collection/goods/goods_right.h"

#include "collection/goods/gui_goods.h"
#include "core/context.h"
#include "items/owned/imprint_rule.h"
#include "ui/kit.h"

using enum GOODS_STATE;

static const TemplateClass<GUIGoodsRight> registered{"GUIGoodsRight", "GOODS_UI_RIGHT"};

void GUIGoodsRight::Initialize() {
  items::onTap(*_goBtnLock, *this, [this] { owner().OnButton_btn_lock_message(); });
  items::onTap(*_goBook, *this, [] { PopupManager::ShowPopupEx({.popupType = PopupType::GOODS_BOOK}); });
  items::onTap(*_goBookImprint, *this, [] {
    Context bag;
    bag.Set("ImprintType", ImprintType::Goods);
    PopupManager::ShowPopupEx({.popupType = PopupType::IMPRINT_BOOK, .arg = std::move(bag)});
  });
  SetScrollEnable(true);
}

void GUIGoodsRight::Refresh() {
  const GOODS_STATE state = owner()._State();
  const bool imprints = isAnyOf(state, IMPRINT_SELECT, IMPRINT_SELECT_MATERIAL);
  _goBook->setActive(!imprints), _goBookImprint->setActive(imprints);
  _goBtnLock->setActive(isAnyOf(state, EQUIP, EQUIP_LOCK, EQUIP_SELCT));
  TabButton(_goBtnLock.get()).SetOn(state == EQUIP_LOCK);
}

void GUIGoodsRight::SetScrollEnable(bool flag) {
  if (UIGridReuse* grid = rows.grid()) grid->ScrollView()->setEnabled(flag);
}

void GUIGoodsRight::SetGridPrefab_ItemGoodslarge() {
  goods_->setActive(true), materials_->object().setActive(false);
  sorts.show(owner()._sortState());
  sorts.onTap([this](int32_t state) { owner().Sort(state); });
}

ImprintShelf& GUIGoodsRight::SetGridPrefab_ImprintMaterial() {
  goods_->setActive(false), materials_->object().setActive(true);
  materials_->Sort(owner()._sortState());
  sorts.onTap([this](int32_t state) { owner().Sort(state), materials_->Sort(state); });
  return *materials_;
}
