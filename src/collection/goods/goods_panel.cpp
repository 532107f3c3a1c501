/*
 * Supplies what the tabs of the equipment screen share: the way from a part to its screen, the
 * square of a piece, the info popup, the guide and the display of the piece being worked on. A tab
 * passes in what a tap should do, and these helpers attach it to the right objects. They keep no
 * choice of their own; that stays with the tab and the screen.
 */
#include "collection/goods/goods_panel.h"

#include "collection/goods/gui_goods.h"
#include "items/info/goods_info.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

const TemplateClass<ChosenGoodsRow> chosenRow{"ChosenGoodsRow", "ITEM_GOODS_CHOSEN"};

class POPUP_goods_popup_guide : public PopupWith<GoodsGuidePage> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    // The popup's argument names the page that is open at first.
    pages_.open(arg());
  }

 private:
  using enum GoodsGuidePage;
  Tabs<GoodsGuidePage> pages_{this,
                              {{EQUIP, "tab/tab_equip", "guide_equip"},
                               {ENCHANT, "tab/tab_enchant", "guide_enchant"},
                               {TRANSCEND, "tab/tab_transcend", "guide_transcend"},
                               {SELL, "tab/tab_sell", "guide_sell"}}};
};
const Popup<POPUP_goods_popup_guide> guide{"POPUP_goods_popup_guide"};

}  // namespace

// The result is dereferenced unchecked, so call this only on a part that already hangs below a
// GUIgoods.
GUIgoods& GoodsScreenPart::owner() const { return *object().inParents<GUIgoods>(); }

void leadToGuide(engine::Object& button, const engine::Component& owner, GoodsGuidePage page) {
  items::onTap(button, owner, [page] {
    PopupManager::ShowPopupEx({.popupType = PopupType::GOODS_POPUP_GUIDE, .arg = page});
  });
}

// A null `goods` draws the empty square, which can still be tapped if `tap` is given.
ITEM_goods_small_list& showGoodsAt(engine::Object& place, GoodsPtr goods, std::function<void()> tap) {
  auto& tile = ITEM_goods_small_list::at(place);
  if (goods)
    tile.OnInitialized(std::move(goods));
  else
    tile.OnInitialized_Empty();
  // This must come before the next line, which moves `tap` away. Without a `tap` an earlier
  // callback stays on the tile, but touches no longer reach it.
  items::setTouchable(tile.object(), tap != nullptr);
  if (tap) tile._clickCb = [tap = std::move(tap)](ITEM_goods_small_list&) { tap(); };
  return tile;
}

void showGoodsInfo(const GoodsPtr& goods, std::function<void()> equipOrUnequip,
                   const engine::Component& asker) {
  GoodsInfoArg info = items::ownGoodsInfo(goods);
  // One callback serves both directions; `_isUnEquip` tells the popup which of them applies.
  // `goods` must not be null.
  info._cbClick = std::move(equipOrUnequip);
  info._isUnEquip = goods->IsEquipped();
  asker.object().inParents<UIRootEx>()->open(
      {.popupType = PopupType::GOODS_POPUP_INFO, .arg = std::move(info)});
}

void GoodsTarget::show(const GoodsPtr& goods, std::function<void()> giveUp) const {
  // `giveUp` is copied for the icon here and moved to the cross on the next line, so the two lines
  // cannot change places.
  showGoodsAt(*icon_, goods, giveUp);
  items::onTap(*close_, *owner_, std::move(giveUp));
  name_->setText(goods->_nameByEdition());
  description_->setText(goods->_desc());
  activeCount_->setText(strings().GetGoodsActiveCount(goods->_id(), goods->_activeCount()));
}
