/*
 * Checks the mall lookups against small tables that each test puts in place under the file names
 * the store reads. The cases cover missing rows and tabs, repeated keys, the fallback price,
 * ordering and the two gift cards that were not picked. Where the result is random, the test
 * either leaves a single possible outcome or repeats the draw and looks at what came up.
 */
#include "data/tables/mall_tables.h"

#include "data/records/rows_attendance.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_powder_mall.h"
#include "data/tables/test_tables.h"

namespace {

struct MallTablesTest : TablesTest {};

TEST_F(MallTablesTest, ProductsStandUnderTheirTabs) {
  tables.put("GachaMall_1", "productID | priceItemValue", {"5 | 100"});
  EXPECT_EQ(store.GetGachaMallInfo(1, 5)->priceItemValue, 100);
  EXPECT_EQ(store.GetGachaMallInfo(1, 6), nullptr);
  EXPECT_EQ(store.GetGachaMallInfo(0, 5), nullptr);

  // The first two rows share product and reward, so the 30 must survive and the 40 be dropped; the
  // third differs in its product and stays reachable.
  tables.put("MileageMallProb_0", "relatedProductID | rewardID | prob",
             {"1 | 1 | 30", "1 | 1 | 40", "2 | 1 | 50"});
  EXPECT_EQ(store.MileageMallProbDic.find({1, 1})->prob, 30);
  EXPECT_EQ(store.MileageMallProbDic.find({2, 1})->prob, 50);
}

TEST_F(MallTablesTest, CardsThatWereNotPickedShowOtherGifts) {
  tables.put("GiftPointMall_1", "productID | dpItemProb_1 | dpItemProb_2",
             {"1 | 10 | 10", "2 | 0 | 0", "3 | 10 | 10"});
  tables.put("GiftPointMall_2", "productID | dpItemProb_1 | dpItemProb_2",
             {"1 | 5 | 5", "2 | 5 | 5", "3 | 5 | 5"});
  // Product 2 has no weight and 1 is excepted, so the first card must be 3 and the second falls
  // back to 1.
  EXPECT_EQ(store.GetGiftPointFakeRewardProductID(1, 1), std::pair(3, 1)) << "there is no third one";
  EXPECT_EQ(store.GetGiftPointFakeRewardProductID(9, 1), std::pair(1, 1));
  std::set<int> seen;
  for (int i = 0; i < 100; ++i) {
    const auto [first, second] = store.GetGiftPointFakeRewardProductID(2, 1);
    // With product 1 excepted the cards must be 2 and 3 in either order, and both orders add up to
    // 5.
    EXPECT_EQ(first + second, 5);
    seen.insert(first);
  }
  // The weights add up to 15: draws up to 10 give product 2 first, higher ones product 3. A
  // hundred rounds make it practically certain that both turn up.
  EXPECT_EQ(seen, (std::set{2, 3}));
}

TEST_F(MallTablesTest, ADrawOfGiftsHasAPriceWithoutItsTable) {
  EXPECT_EQ(store.GetGiftPointMallSellValue(), 200);
}

TEST_F(MallTablesTest, TheBestGiftsAreListedInTheirOrder) {
  tables.put("GiftPointMall_1", "productID | showBestItem", {"1 | 2", "2 | 0", "3 | 1"});
  const auto best = store.GetGiftPointRewardList(1);
  ASSERT_EQ(best.size(), 2u);
  EXPECT_EQ(best[0]->productID, 3);
}

TEST_F(MallTablesTest, RefreshesCostMoreUpToTheLastPrice) {
  EXPECT_EQ(store.GetPowderMallRefreshInfo(1), nullptr);
  // The list was already asked above, before it had a table, so it is reloaded for the new rows to
  // count.
  store._powderMallRefreshInfoList.reload();
  tables.put("PowderMallRefresh", "refreshCount | itemValue", {"1 | 10", "3 | 30"});
  EXPECT_EQ(store.GetPowderMallRefreshInfo(1)->itemValue, 10);
  EXPECT_EQ(store.GetPowderMallRefreshInfo(2), nullptr);
  EXPECT_EQ(store.GetPowderMallRefreshInfo(9)->itemValue, 30);
}

TEST_F(MallTablesTest, TheFirstShelfOfThePowderMallHasTheNumberZero) {
  // The rows stand in reverse, so a lookup by position instead of by slotIndex would return 5.
  tables.put("PowderMallSlotInfo", "slotIndex | probIndex", {"2 | 5", "1 | 4"});
  EXPECT_EQ(store.GetPowderMallSlotInfo(0)->probIndex, 4);
}

}  // namespace
