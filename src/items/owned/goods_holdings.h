// The player's equipment.
#pragma once

#include "items/owned/goods.h"
#include "items/owned/items_by_seq.h"

class GoodsHoldings {
  ItemsBySeq<Goods> goods_;  // stands first because `_lstGoods` refers into it

 public:
  GoodsHoldings(const GoodsHoldings&) = delete;

  const CustomList<std::shared_ptr<Goods>>& _lstGoods = goods_.list();

  void AddOrUpdateGoods(const USER_ITEM_GOODS& userItemGoods, bool isNew, int32_t tutorialOrder = 0);
  bool UpdateGoods(const USER_ITEM_GOODS& userItemGoods);  // the held Goods is replaced by a new one
  void RemoveGoods(int64_t seq) { goods_.remove(seq); }
  std::shared_ptr<Goods> GetGoods(int64_t seq) const { return goods_.find(seq); }
  std::shared_ptr<Goods> GetGoodsExp() const;         // the first with experience
  int64_t GetGoodsItemSeq(int32_t iteminfoID) const;  // -1 for none
  bool HasGoodsType(int32_t type) const;              // for good: neither on trial nor for a term

  // --- the kits with which goods are smelted
  bool IsExistFixedSmeltKit(const Goods& selectGoods) const;
  bool HaveGoodsEditionNameKit() const;

 protected:
  GoodsHoldings() = default;
};
