#include "collection/shared/sale.h"

#include <gtest/gtest.h>

TEST(Sale, GoesInTensAndEndsWhenNothingWasSold) {
  std::vector<int64_t> chosen{1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11};
  EXPECT_TRUE(collection::dropSold(chosen, collection::nextBatch(chosen)));
  EXPECT_EQ(collection::nextBatch(chosen), (std::array<int64_t, 10>{11}));
  EXPECT_FALSE(collection::dropSold(chosen, std::array<int64_t, 10>{}));
}

TEST(Sale, IsShownInTheCurrencyOfTheFirst) {
  using enum Define::ITEM_TYPE::Type;
  using Priced = std::pair<int32_t, int64_t>;
  const auto worth = [](const std::vector<Priced>& chosen) {
    const SaleTotal total = collection::worthOf(chosen, &Priced::first, &Priced::second);
    return Priced(total.currency, total.price);
  };
  EXPECT_EQ(worth({{ITEM_TYPE_VEY, 5}, {ITEM_TYPE_GOLD, 7}}), Priced(ITEM_TYPE_VEY, 12));
  EXPECT_EQ(worth({}), Priced(ITEM_TYPE_GOLD, 0));
}
