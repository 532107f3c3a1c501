#pragma once

struct ALL_MALL_INFO;
struct MALL_INFO;
struct PopupInfo;

namespace util {

// The question about a recommended product of the shop or of the pet shop, for the caller to open. "Yes" buys it.
PopupInfo recommendedPurchase(const MALL_INFO& entry, const ALL_MALL_INFO& product);

}  // namespace util
