#include "collection/shared/sale.h"

#include <gtest/gtest.h>

TEST(Sale, GoesInTensAndEndsWhenNothingWasSold) {
  std::vector<int64_t> chosen{1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11};
  EXPECT_TRUE(collection::dropSold(chosen, collection::nextBatch(chosen)));
  EXPECT_EQ(collection::nextBatch(chosen), (std::array<int64_t, 10>{11}));
  EXPECT_FALSE(collection::dropSold(chosen, std::array<int64_t, 10>{}));
}
