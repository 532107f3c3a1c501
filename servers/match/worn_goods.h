// The equipment that players wear in a match. A piece works by chance, more often at higher levels, and only as
// many times as its row allows.
#pragma once

#include "data/records/user_equip.h"

namespace servers {

enum class GoodsUse {
  startMoney,
  lessToll,
  diceControl,
  lessTax,
  startPay,  // a part of the start money, for passing the start
  theft,     // a part of the cash of who stands where the wearer stops
  lessBail,
  cityToll,
  resortToll,
  colourToll,
  moreLoan
};
struct GoodsPower {
  int32_t chance = 0, strength = 0;  // both in percent
};
GoodsPower powerOf(const USER_ITEM_GOODS& piece, GoodsUse use);  // a chance of 0: it is not for that

}  // namespace servers
