#include "app/content_records.h"
#include "app/game_global.h"
#include "data/tables/data_manager.h"
#include "modes/hardcore/hardcore_slots.h"
#include "net/messages/hardcore.h"
#include "net/messages/matching.h"
#include "servers/hardcore.h"
#include "testing/playing.h"
#include "ui/popup_info.h"

namespace {

using enum Define::ITEM_TYPE::Type;

// On a Friday, when the mode is open.
struct HardcoreMode : Playing {
  HardcoreMode() { startsByItself = false; }
  void begin() {
    servers().clock.set(1781697600 + 2 * 86400);
    start();
    while (popups() > 0) back(), pass(1);  // the news of another day
  }
  void beginJoined() {
    auto& mode = player().state<servers::HardcoreMode>();
    mode.info.actived = true, mode.info.hardcoreToken = 30;
    begin();
    go(SCENE_CHANNEL), tap("btn_hardcore"), pass(1);
  }
  const USER_HARDCORE_INFO& record() { return player().state<servers::HardcoreMode>().info; }
  const USER_HARDCORE_EQUIP_INFO& loadout() { return player().state<servers::HardcoreMode>().equip; }
};

TEST_F(HardcoreMode, IsSwitchedOnForATicketThenASlotIsEnhancedAndAMatchStarts) {
  begin();
  go(SCENE_CHANNEL), tap("btn_hardcore"), pass(1), picture("hardcore_invite");
  EXPECT_TRUE(shows("One hardcore ticket"));
  tap("hardcore_invite/btn_ok"), pass(1), picture("hardcore_on");
  EXPECT_TRUE(record().actived);
  EXPECT_FALSE(sees("hardcore_invite"));

  tap("btn_hardcore"), pass(1), picture("hardcore_slots");
  tap("btn_enhance");
  EXPECT_TRUE(shows("Choose a slot first"));
  tap("goods_1"), picture("hardcore_slot_chosen");
  tap("btn_enhance"), tap("btn_ok"), pass(0.3), picture("hardcore_enhanced");
  EXPECT_EQ(record().goodsSlotEnchant[0], 1);
  EXPECT_EQ(record().hardcoreToken, 29);
  tap("btn_enhance"), pass(0.3);  // the same slot again, without a question
  EXPECT_EQ(record().goodsSlotEnchant[0], 2);

  back(), pass(0.5), picture("hardcore_entry");
  tap("btn_start");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
  const auto asked = servers().heard<P_CG_AUTO_MATCH>();
  ASSERT_EQ(asked.size(), 1u);
  EXPECT_TRUE(asked[0].isHardcore);
  EXPECT_EQ(GameGlobal::Instance().RoomInfo.userHardcore[0], 1);
  pass(3), picture("hardcore_match");
}

TEST_F(HardcoreMode, ALockedItemIsOpenedAndPutIntoItsSlot) {
  beginJoined();
  tap("info/btns/btn_open"), pass(0.5), picture("hardcore_loadout");
  tap("tab2"), pass(0.3);
  tap({"hardcore", "5"}), picture("hardcore_open_question");
  tap("btn_ok"), pass(0.5);
  EXPECT_EQ(record().hardcoreToken, 25);
  tap({"item", "Cat"}), picture("hardcore_item_chosen");
  tap("character/CHARACTER_SMALL_LIST"), pass(0.5), picture("hardcore_item_equipped");
  EXPECT_EQ(loadout().character, 105);
  tap("tab1"), pass(0.3), tap("btn_view"), pass(0.5), picture("hardcore_item_info");
}

}  // namespace
