// After a draw of several pieces of equipment: all of them, to look at or to sell at once.
#include "app/scene_flow.h"
#include "collection/goods/goods_rules.h"
#include "collection/shared/prize_sale.h"
#include "collection/shared/sale.h"
#include "commerce/offers/smart_popup_store.h"
#include "items/goods_rows/small_goods.h"
#include "items/info/goods_info.h"
#include "items/owned/inventory.h"
#include "items/owned/sales.h"
#include "items/wallet_checks.h"
#include "net/messages/equipment.h"
#include "ui/kit.h"
#include "ui/replies.h"

namespace {

using Cell = ITEM_goods_small_list;

class POPUP_goods_sell_popup : public PopupWith<GoodsList> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { leave(); });
    sale_.bind({.beginSelling = [this] { setSelling(true); },
                .endSelling = [this] { setSelling(false); },
                .sell = [this] { start(sell()); },
                .keep = [this] { leave(); }});
    lstSellGoods_.changed = [this] { showSelection(); };
    for (const GoodsPtr& goods : arg()) {
      Cell& cell = sale_.add<Cell>();
      cell.OnInitialized(goods);
      cell._clickCb = [this, goods](Cell&) { tapped(goods); };
      itemList_.emplace_back(&cell);
    }
  }

 private:
  void tapped(const GoodsPtr& goods) {
    if (sale_.isSelling()) {
      lstSellGoods_.toggle(goods);
      return;
    }
    GoodsInfoArg info = items::ownGoodsInfo(goods);
    info._isOnlyOkBtn = true;
    POPUP_goods_popup_info::Show(std::move(info));
  }

  void setSelling(bool selling) {
    sale_.setSelling(selling);
    lstSellGoods_.clear();
  }

  SaleTotal worth() const {
    return collection::worthOf(lstSellGoods_.items(), &Goods::_sellPriceType, &Goods::_sellPrice);
  }

  void showSelection() {
    for (const auto& cell : itemList_) cell->SetSelect(lstSellGoods_.contains(cell->_goods()), true);
    sale_.showPrice(worth());
  }

  engine::Routine sell() {
    const GoodsList chosen = lstSellGoods_.items();
    if (!util::CanReceiveItem(worth().currency, worth().price)) co_return;
    if (chosen.empty()) co_return PopupManager::ShowToastID("s_no_sell_goods");
    const bool isAsked =
        std::ranges::any_of(chosen, [](const GoodsPtr& goods) { return isValuable(*goods); });
    if (isAsked && !co_await confirm(text::of("s2623"))) co_return;
    sales().goods = {};
    const auto sent = NetworkProcess::Send_CG_RESELL_GOODS(collection::nextBatch(chosen, &Goods::_seq));
    const auto sold = co_await reply<P_GC_RESELL_GOODS>(sent);
    if (!sold) co_return;
    for (const auto& cell : std::vector(itemList_)) {
      if (std::ranges::count(sold->userItemSeq, cell->_goods()->_seq()) == 0) continue;
      std::erase(itemList_, cell);
      lstSellGoods_.remove(cell->_goods());
      sale_.remove(cell->object());
    }
    if (itemList_.empty()) leave();
  }

  void leave() {
    Close();
    std::function<void(bool)> offer;
    if (!itemList_.empty())
      offer = [this](bool isMail) {
        smartPopupStore().OnGetGoods(itemList_.back()->_goods()->_userItemGoods, isMail);
      };
    offerAfterDraw(SceneFlow::SCENE::SCENE_GOODS, offer);
  }

  PrizeSale sale_{this};
  std::vector<engine::Ref<Cell>> itemList_;
  Picker<GoodsPtr> lstSellGoods_{SIZE_MAX};
};
const Popup<POPUP_goods_sell_popup> registered{"POPUP_goods_sell_popup"};

}  // namespace
