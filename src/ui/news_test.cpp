#include "ui/news.h"

#include "app/game_global.h"
#include "app/lead_to.h"
#include "collection/goods/goods_args.h"
#include "testing/playing.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

TEST_F(Playing, NewsWaitUntilThereIsRoomForThem) {
  for (int window = 0; window < 5; ++window) open(PopupType::GUILD_MISSION_GUIDE);
  tellNews({.message = "It is over"});
  pass(2);
  EXPECT_FALSE(shows("@error_popup_full"));
  back();
  waitFor("It is over");
  tap("btn_ok");
  pass(2);
  EXPECT_EQ(popups(), 4);
}

TEST_F(Playing, NewsWaitWhenOnlyLowerWindowsHaveClosed) {
  open(PopupType::GUILD_DISPATCH_GUIDE);
  for (int window = 1; window < 5; ++window) open(PopupType::GUILD_MISSION_GUIDE);
  PopupManager::GetPopupRoot(PopupType::GUILD_DISPATCH_GUIDE)->Close();
  pass(1);
  tellNews({.message = "It is over"});
  pass(2);
  EXPECT_FALSE(shows("@error_popup_full"));
  EXPECT_FALSE(global().IsLockPacket());
  back();
  waitFor("It is over");
}

TEST_F(Playing, NewsWaitWhileAMiniGameRunsAndOpenOneAfterTheOther) {
  go(SCENE_MINIGAME_TAPTAP);
  tellNews({.message = "It is over"});
  tellNews({.popupType = PopupType::GUILD_MISSION_GUIDE});
  pass(2);
  EXPECT_EQ(popups(), 0);
  go(SCENE_MINIGAME);
  waitFor("It is over");
  pass(2);
  EXPECT_EQ(popups(), 1);
  tap("btn_ok");
  waitUntil([this] { return sees("GUILD_POPUP_MISSION_GUIDE"); });
  back();
  pass(2);
  EXPECT_EQ(popups(), 0);
}

TEST_F(Playing, AWindowOfNewsComesBackUntilItWasClosed) {
  const auto isTold = [this] { return sees("GUILD_POPUP_MISSION_GUIDE"); };
  tellNews({.popupType = PopupType::GUILD_MISSION_GUIDE});
  waitUntil(isTold);
  leadTo(SCENE_SHOP);
  pass(2);
  waitUntil(isTold);
  back();
  pass(1);
  go(SCENE_LOBBY);
  pass(2);
  EXPECT_EQ(popups(), 0);
}

TEST_F(Playing, AWindowOfNewsThatHasNothingToShowIsOpenedOnce) {
  int opened = 0;
  const auto count = PopupManager::Instance().OnPopupTypesAdd.listen([&](PopupType::Type) { ++opened; });
  tellNews({.popupType = PopupType::GOODS_GACHA_RESULT, .arg = GoodsDrawResultArg()});
  pass(3);
  EXPECT_EQ(opened, 1);
}

}  // namespace
