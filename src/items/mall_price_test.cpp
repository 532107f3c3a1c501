/*
 * Checks discountPercent with exact and fractional results, an unchanged price, and a product that
 * was free before.
 */
#include "items/mall_price.h"

namespace {

TEST(MallPrice, ADiscountIsRoundedDown) {
  for (const auto& [before, price, percent] :
       {std::tuple{100, 41, 59}, {3, 1, 66}, {1000, 999, 0}, {50, 50, 0}, {0, 10, 0}})
    EXPECT_EQ(util::discountPercent(before, price), percent) << before << " to " << price;
}

}  // namespace
