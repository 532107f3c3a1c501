/*
 * Checks which goods count as owned for good and that the equipped copy follows an update. The
 * first half fills small tables, adds or updates goods and asks HasGoodsType; the second puts a
 * seq into a slot and sends changed goods through UpdateEquipInfo. It relies on the goods with seq
 * 4 from the first half.
 */
#include "items/owned/goods_holdings.h"

#include "app/game_global.h"
#include "data/records/define.h"
#include "items/owned/account_updates.h"
#include "items/owned/inventory.h"
#include "items/owned/test_owned.h"

namespace {

using OwnedGoods = OwnedTest;

TEST_F(OwnedGoods, OnlyThoseKeptForGoodCountAndTheWornCopyFollows) {
  tables.put("Item_Goods", "itemInfoID | type | levelIndex | rate[0]",
             {"1 | 10 | 1 | 5", "2 | 20 | 1 | 5", "3 | 30 | 1 | 5"});
  tables.put("Item_Goods_Limit", "id", {"3"});
  tables.put("GoodsLevel_1", "limitExp", {"0"});
  tables.put("Change_Item_Goods", "itemId | changeItemId", {"1 | 2"});
  // At a trialtime of 9999 the goods are on trial, at 10000 no longer, so both sides of the bound
  // are tried.
  inventory().AddOrUpdateGoods({.seq = 4, .iteminfo_ID = 1, .trialtime = 9999}, false);
  EXPECT_FALSE(inventory().HasGoodsType(10));
  inventory().UpdateGoods({.seq = 4, .iteminfo_ID = 1, .trialtime = 10000});
  EXPECT_TRUE(inventory().HasGoodsType(10));
  EXPECT_TRUE(inventory().HasGoodsType(20)) << "what it turns into";
  inventory().AddOrUpdateGoods({.seq = 5, .iteminfo_ID = 3}, false);
  EXPECT_FALSE(inventory().HasGoodsType(30)) << "it has a term";

  auto& slots = global().ownRecords().EquipInfo.goodsList.goodsList;
  slots[3].seq = 4;
  NetworkProcess::UpdateEquipInfo(USER_ITEM_GOODS{.seq = 4, .iteminfo_ID = 2});
  NetworkProcess::UpdateEquipInfo(USER_ITEM_GOODS{.seq = 0, .iteminfo_ID = 1});
  EXPECT_EQ(slots[3].iteminfo_ID, 2);
  EXPECT_NE(slots[0].iteminfo_ID, 1) << "an empty slot stays empty";
  EXPECT_EQ(inventory().GetGoods(4)->GetEquipSlotIndex(), 3);
}

}  // namespace
