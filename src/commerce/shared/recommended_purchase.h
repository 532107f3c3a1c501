#pragma once

struct ALL_MALL_INFO;
struct MALL_INFO;
struct PopupInfo;

namespace util {

// Asks about a recommended product of the shop or of the pet shop, then buys it.
PopupInfo recommendedPurchase(const MALL_INFO& entry, const ALL_MALL_INFO& product);

}  // namespace util
