#include "ui/shop_navigation.h"

#include "app/game_global.h"
#include "data/tables/data_manager.h"
#include "testing/playing.h"
#include "ui/direct_move_manager.h"

namespace {

struct ShopTray : Playing {};

TEST_F(ShopTray, ShowsWhereOneIsAndWhatIsLocked) {
  global().ownRecords().OwnerInfo.exp = tables().UserLevelToExp(3);
  ShopNavigation::Create(*DirectMoveManager::currentScreen())->Initialize(0, SHOP_NAVI_STATE::CHARACTER);
  EXPECT_FALSE(sees("menu/btn_topaz"));
  pass(0.5);
  EXPECT_TRUE(sees("btn_character/on") && !sees("btn_shop/on"));
  EXPECT_TRUE(shows("Lv. 4") && !sees("btn_topaz/level_lock"));
  picture("shop_tray");
  tap("menu/btn_goods");
  waitFor("Equipment opens at level 4.");
  tap("menu/btn_topaz");
  waitUntil([this] { return scene() == SCENE_SHOP; });
}

}  // namespace
