#include "match/popups/bankrupt_cause.h"

#include "data/tables/data_manager.h"
#include "items/goods_rows/listed_goods.h"
#include "items/info/goods_info.h"
#include "match/popups/card_face.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/template_class.h"

namespace {

const TemplateClass<popup_bankrupt_cause> registered{"popup_bankrupt_cause", "popup_lose_cause"};

}  // namespace

void popup_bankrupt_cause::Show(int32_t causeType, int32_t causeID) {
  constexpr int32_t cardsEnd = Define::START_BUFF_IDX_FOR_CAUSE,
                    goodsBegin = Define::START_GOODS_IDX_FOR_CAUSE + 1,
                    goodsEnd = Define::START_CHARM_IDX_FOR_CAUSE;
  const bool byCard = causeID >= 0 && causeType < cardsEnd && showCardFace(*cardPlace_, causeID);
  const bool byGoods =
      causeID >= 0 && causeType >= goodsBegin && causeType < goodsEnd && tables()._itemGoodsMap.find(causeID);
  object().setActive(byCard || byGoods);
  isShow_ = false;
  if (!byCard && !byGoods) return;

  card_->setActive(byCard);
  goods_->setActive(byGoods);
  if (byGoods) showGoods(causeID);
  pivot_->clicked.set([this] { OnButton_Show(); }, this);
  slide(true);
}

// Shows the equipment at its highest level, because the server does not tell its owner's.
void popup_bankrupt_cause::showGoods(int32_t goodsID) {
  USER_ITEM_GOODS record;
  record.seq = -1;
  record.iteminfo_ID = goodsID;
  record.exp = Goods::MaxExp(goodsID);
  auto& tile = ITEM_goods_large_list::at(*goodsPlace_);
  tile.OnInitialized(Goods::Create(record));
  items::setTouchable(tile.object(), false);
  items::onTap(*detail_, *this, [goods = tile._goods()] {
    POPUP_goods_popup_info::Show({._goods = goods, ._isUnEquip = true, ._isOnlyOkBtn = true});
  });
}

void popup_bankrupt_cause::slide(bool in) {
  isShow_ = in;
  arrowIn_->setActive(in);
  arrowOut_->setActive(!in);
  util::WaitAnimation(pivot_->object(), in ? "ingame_result_lose_cause_in" : "ingame_result_lose_cause_out");
}
