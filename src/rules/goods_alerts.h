// The styles in which a match announces that a piece of equipment has taken effect.
#pragma once

#include <algorithm>
#include <cstdint>

struct GOODS_ALERT_TYPE {
  enum Type : int32_t { DEFAULT = 1, HIGHLIGHT, DEFENCE_ATTACK, DEFENCE_DEF, CHARGE, MAX_GOODS_ALERT_TYPE };
};

namespace util {

// The style by a fixed list of types. Matches take it from the tables: alertTypeOf in match/goods/match_goods.h.
constexpr GOODS_ALERT_TYPE::Type GetGoodsAlertType(int32_t goodsType) {
  constexpr int32_t highlighted[] = {1,  2,  5,  22, 32, 40, 42, 44, 48, 49, 55, 57, 58,
                                     62, 65, 70, 71, 72, 73, 74, 75, 79, 80, 82, 86};
  // Not announced: the match announces the equipment that this type blocks.
  constexpr int32_t blocksOtherGoods = 83;
  if (goodsType == blocksOtherGoods) return GOODS_ALERT_TYPE::MAX_GOODS_ALERT_TYPE;
  return std::ranges::count(highlighted, goodsType) != 0 ? GOODS_ALERT_TYPE::HIGHLIGHT
                                                         : GOODS_ALERT_TYPE::DEFAULT;
}

}  // namespace util
