// After what the player does, a reward advert may be due.
#pragma once

#include <cstdint>

namespace offers {

struct SPOT {
  enum Type : int32_t {
    CHAR_ENCHANT = 1,
    GOODS_ENCHANT = 2,
    GOODS_TRSD = 7,
    SKILLCARD_TRSD = 8,
    GACHA_SHOP = 13,
    BUY_RIZODUV = 16,
    CHAR_TRSD = 28,
    SKILL_ENCHANT = 29,
    SKILL_MIX = 30
  };
};
void CheckSpotAds(int32_t state);  // one more of that action

}  // namespace offers
