#include "items/wallet_checks.h"

#include "data/records/define.h"
#include "testing/playing.h"

namespace {

using enum Define::ITEM_TYPE::Type;

using WalletChecks = Playing;

TEST_F(WalletChecks, TooLittleOfACurrencySaysSo) {
  constexpr int64_t tooMuch = 1'000'000'000'000;
  for (int32_t type : {ITEM_TYPE_CASH, ITEM_TYPE_CASH_P, ITEM_TYPE_GOLD, ITEM_TYPE_SOCIAL, ITEM_TYPE_TOPAZ}) {
    EXPECT_TRUE(util::CheckWallet(type, 1));
    EXPECT_FALSE(util::CheckWallet(type, tooMuch));
    waitFor("enough");
    pass(0.5);
    back();
    waitUntil([&] { return !shows("enough"); });
  }
  for (int32_t type : {ITEM_TYPE_VEY, ITEM_TYPE_MILEAGE_POINT, ITEM_TYPE_EVENT_CASH,
                       ITEM_TYPE_MEMBERSHIP_POINT, ITEM_TYPE_MEDAL, ITEM_TYPE_MEDAL_LOWER}) {
    EXPECT_FALSE(util::CheckWallet(type, tooMuch));
    waitFor("enough");
    waitUntil([&] { return !shows("enough"); });
  }
}

}  // namespace
