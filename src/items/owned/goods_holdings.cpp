/*
 * Keeps the player's equipment by seq and answers questions about it. Records come in through
 * AddOrUpdateGoods, which adds a new Goods or hands a known seq to UpdateGoods; both build the
 * object with Goods::Create and touch the list only if that yields one. The look-ups walk this
 * same list with a test of their own.
 */
#include "items/owned/goods_holdings.h"

#include "data/records/define.h"
#include "data/tables/data_manager.h"

void GoodsHoldings::AddOrUpdateGoods(const USER_ITEM_GOODS& userItemGoods, bool isNew,
                                     int32_t tutorialOrder) {
  if (userItemGoods.seq <= 0) return;
  if (GetGoods(userItemGoods.seq))
    UpdateGoods(userItemGoods);
  else if (auto goods = Goods::Create(userItemGoods, isNew, tutorialOrder))
    goods_.add(userItemGoods.seq, std::move(goods));
}

bool GoodsHoldings::UpdateGoods(const USER_ITEM_GOODS& userItemGoods) {
  const auto held = GetGoods(userItemGoods.seq);
  // The new mark is carried over from the held Goods. A seq that is not held and a record from
  // which Create makes nothing both end in null, and the list stays as it was.
  auto changed = held ? Goods::Create(userItemGoods, held->_isNew) : nullptr;
  if (!changed) return false;
  goods_.replace(userItemGoods.seq, std::move(changed));
  return true;
}

std::shared_ptr<Goods> GoodsHoldings::GetGoodsExp() const {
  return goods_.findIf([](const Goods& goods) { return goods._exp() > 0; });
}

int64_t GoodsHoldings::GetGoodsItemSeq(int32_t iteminfoID) const {
  const auto found = goods_.findIf([&](const Goods& goods) { return goods._id() == iteminfoID; });
  return found ? found->_seq() : -1;
}

bool GoodsHoldings::HasGoodsType(int32_t type) const {
  // Some equipment turns into another type during a match. The player owns that type if they own the first.
  for (const CHANGE_ITEM_GOODS_INFO& change : tables()._dicChangeItemGoodsMap) {
    const ITEM_GOODS* from = tables()._itemGoodsMap.find(change.itemId);
    const ITEM_GOODS* to = tables()._itemGoodsMap.find(change.changeItemId);
    // If goods of type 10 turn into goods of type 20, a question about 20 is answered by those of
    // type 10. Only the first matching row is followed.
    if (!from || !to || to->type != type) continue;
    type = from->type;
    break;
  }
  return goods_.findIf([&](const Goods& goods) {
    return goods._type() == type && !goods.IsTermLimitGoods() && !goods.IsTrialTime();
  }) != nullptr;
}

bool GoodsHoldings::IsExistFixedSmeltKit(const Goods& selectGoods) const {
  return goods_.findIf([&](const Goods& kit) { return selectGoods.IsFixedSmeltKit(kit); }) != nullptr;
}

bool GoodsHoldings::HaveGoodsEditionNameKit() const {
  return goods_.findIf([](const Goods& goods) {
    return goods._equipFlag() == Define::GOODS_EQUIP_FLAG::EDITION_NAME_KIT;
  }) != nullptr;
}
