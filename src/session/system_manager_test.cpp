#include "session/system_manager.h"

#include "core/build_setting.h"
#include "core/mlog.h"
#include "data/records/rows_plain.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "data/tables/ui_define.h"
#include "net/game/wire.h"
#include "servers/tournament.h"
#include "testing/playing.h"
#include "ui/gui_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

struct SystemManagerTest : Playing {};

TEST_F(SystemManagerTest, AnUnbrokenStrokeOnTheTitleSwitchesTheLogOn) {
  using enum engine::TouchPhase;
  const float right = static_cast<float>(engine::Screen::width()) - 10,
              top = static_cast<float>(engine::Screen::height()) - 10;
  const engine::Vec2 start{right / 2, top}, corners[] = {{right, top}, {10, top}, {10, 10}, {right, 10}};
  const engine::Vec2 inside[] = {{700, 400}, {600, 400}, {600, 300}, {700, 300}};
  const auto stroke = [&](std::span<const engine::Vec2> way, bool liftsHalfway = false) {
    const auto touch = [&](engine::Vec2 at, engine::TouchPhase phase) {
      engine::Input::get().touch(0, at, phase);
      frame();
    };
    touch(start, began);
    for (const engine::Vec2& place : way) {
      touch(place, moved);
      if (liftsHalfway && &place == &way[1]) {
        touch(place, cancelled);
        touch(start, began);
      }
    }
    touch(way.back(), cancelled);
    return std::exchange(BuildSetting::_isShowLog, false);
  };
  SystemManager::Instance();
  EXPECT_FALSE(stroke(corners)) << "in the lobby";
  go(SCENE_LOGIN);
  EXPECT_FALSE(stroke(corners, true));
  EXPECT_FALSE(stroke(inside)) << "far from the corners";
  MLog::SetLogEnable(false);
  EXPECT_TRUE(stroke(corners) && MLog::LogEnable());
}

// What the lobby asks by itself, as when a contest begins, can't be answered without a connection.
TEST_F(SystemManagerTest, AnAbsentPlayerIsToldOnceAndThenStartsAnew) {
  constexpr auto away = "You were away for a while, so the connection was closed.";
  edit(tables()._lstUiDefine[UIDefine::TIME_OUT]).value = "0";
  SystemManager::Instance();
  pass(3);
  EXPECT_TRUE(net::isConnected()) << "there is no limit";
  edit(tables()._lstUiDefine[UIDefine::TIME_OUT]).value = "5";
  pass(6);
  EXPECT_TRUE(shows(away));
  EXPECT_FALSE(net::isConnected());
  PopupManager::ShowPopupEx({.popupType = PopupType::OKCANCEL, .message = "Your match begins."});
  pass(1);
  picture("away");
  EXPECT_TRUE(shows(away));
  pass(20);
  EXPECT_EQ(GUIManager::Instance()->_PivotAlwaysOnTop->allInChildren<POPUP_Base>().size(), 1u);
  const engine::Ref<engine::Object> lobby = world().find("MainMessage");
  tap({"btn_ok", away});
  waitUntil([&] { return !lobby; });
  pass(2);
  EXPECT_FALSE(shows(away));
}

TEST_F(SystemManagerTest, WhoWaitsForTheirMatchInAContestIsNotAway) {
  auto& cup = servers().state<servers::Cup>();
  cup.apply(player());
  cup.moveOn(cup.info.timestampForStageBegin[3] - 12 - servers().clock.now());
  edit(tables()._lstUiDefine[UIDefine::TIME_OUT]).value = "8";
  SystemManager::Instance();
  waitFor("Your tournament match begins!", 20);
}

}  // namespace
