#include "servers/draws.h"

#include <gtest/gtest.h>

#include "data/records/rows_gacha.h"
#include "data/tables/data_manager.h"

namespace servers {
namespace {

TEST(DrawnPrizes, AreThereForEachPlaceOfADraw) {
  DataManager::get().LoadData();
  int places = 0;
  for (int32_t mall = GACHA_MALL_INDEX_CHARACTER; mall <= GACHA_MALL_INDEX_IMPRINT_GOODS; ++mall)
    for (const GACHA_MALL_INFO& product : tables()._gachaMallMap.find(mall))
      for (const int32_t table : tablesOf(mall, product)) {
        ++places;
        EXPECT_FALSE(prizesOf(mall, table).empty()) << product.productID;
      }
  EXPECT_GT(places, 0);
}

}  // namespace
}  // namespace servers
