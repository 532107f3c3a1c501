// Which equipment each step of the screen offers, and in which order.
#pragma once

#include "collection/goods/goods_requests.h"
#include "rules/refusal.h"

enum class GOODS_STATE : int32_t {
  NONE,
  EQUIP,
  EQUIP_LOCK,
  EQUIP_SELECT,  // the popup with the slots is open
  ENCHANT_SELECT,
  ENCHANT_SELECT_MATERIAL,
  SMELT,
  TRANSCEND_SELECT,
  TRANSCEND,
  TRANSCEND_FULL,
  SELL,
  IMPRINT_SELECT,
  IMPRINT_SELECT_MATERIAL,
  DECOMPOSITION,
  DECOMPOSITION_DETAIL,  // a type is chosen: the list offers more pieces of it
};

constexpr bool isAnyOf(GOODS_STATE state, std::same_as<GOODS_STATE> auto... states) {
  return ((state == states) || ...);
}

struct GoodsStep {
  GOODS_STATE state = GOODS_STATE::NONE;
  GoodsPtr _selectGoods = {};  // the piece that the open tab works on
  GoodsPtr _selectSmeltGoodsKit = {};
  int32_t _selectGoodsType = 0;              // the type of the pieces that are being decomposed
  std::optional<int32_t> sellCurrency = {};  // the currency of the sale; none until a piece is chosen

  bool offers(const Goods& goods) const;
  bool IsCheckedTrial() const;  // whether this step leaves out pieces on trial
  // Whether this step refuses a piece that a tournament or a raid holds.
  bool CanStateBanLock(const Goods& goods) const;
  Refusal whyNotTap(const Goods& goods) const;
  // `order` is a UIDefine::SORT_STATE.
  void sort(GoodsList& list, int32_t order, bool enchantKitsFirst = false) const;
};

constexpr int32_t topStars = 6;  // from here on a piece can transcend, or be broken down
// The serial number of the piece that the tutorial of enchanting lends.
constexpr int64_t taughtGoodsSeq = std::numeric_limits<int64_t>::max();

Refusal whyBanned(const Goods& goods);  // the piece is in a tournament or a raid
Refusal whyHeld(const Goods& goods);    // the same, or it is on an expedition
bool isEnchantKit(const Goods& goods);
bool takesNameSeal(const Goods& goods);
