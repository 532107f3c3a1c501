/*
 * Drives the wide row and the icon with one shared piece of equipment, through taps as a player
 * would make them. It goes from a refused sale of locked goods to a sale, then to a request for
 * locking that must reach the server. The lock is changed on the goods themselves between the
 * taps, without filling the row again.
 */
#include "items/goods_rows/large_goods.h"

#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "items/cards/plain_large_card.h"
#include "items/owned/inventory.h"
#include "items/test_sheet.h"
#include "net/messages/owned_items.h"

namespace {

struct LargeRows : ItemSheet {};

TEST_F(LargeRows, OfEquipmentSellAndLockIt) {
  const auto goods =
      *std::ranges::find_if(inventory()._lstGoods, [](const auto& one) { return !one->IsEquipped(); });
  int sales = 0;
  const ITEM_GoodsLarge::CallbackInfo callbacks{._cbClickSell = [&](const auto&) { ++sales; }};
  auto& row = items::placed<ITEM_GoodsLarge>(place(-150, 200), "Prefab/GUI/Goods/ITEM_GOODS_ROW");
  // Locked first, so that the first tap on selling must end in the message. The final count of 1
  // then proves that this tap sold nothing.
  goods->setLock(true);
  row.Initialize(ITEM_GoodsLarge::Mode::actions, callbacks, goods);
  auto& small = items::placed<ITEM_GoodsIcon>(place(-400, 0), "Prefab/GUI/Goods/ITEM_GOODS_ICON");
  small.Initialize(goods);
  small.SetActiveViewList(true);
  const auto* graded =
      data::firstWhere(tables()._itemSkillCardMap, [](const auto& one) { return one.level == 3; });
  ITEM_skillcard_large_list::at(place(400, -100)).Initialize(SkillCard::Create(graded->id));
  pass(0.1);
  picture("large_rows");
  EXPECT_TRUE(sees("3star"));

  tap("btn_sell");
  EXPECT_TRUE(shows("@Item_Lock04"));
  goods->setLock(false);
  tap("btn_sell");
  EXPECT_EQ(sales, 1);
  row.Initialize(ITEM_GoodsLarge::Mode::locking, callbacks, goods);
  EXPECT_FALSE(sees("btn_sell"));
  // The goods were unlocked above, so the button for locking is the one on show, and the message
  // must carry isLock as true.
  tap("ITEM_GOODS_ROW/lock/btn_lock_on");
  EXPECT_TRUE(servers().heard<P_CG_LOCK_USER_ITEM_GOODS>().at(0).isLock);
  // The icon is told directly to play the unlocking. The half second lets the routine finish
  // before the mark is looked for.
  small.PlayLockAni(false);
  pass(0.5);
  EXPECT_FALSE(sees("ITEM_GOODS_ICON/lock/lock_on"));
  tap("btn_view_list");
  EXPECT_EQ(popups(), 1);
}

}  // namespace
