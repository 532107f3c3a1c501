#include "devtools/overlays.h"

#include "core/time_manager.h"
#include "devtools/inspector.h"
#include "testing/playing.h"
#include "testing/whole_start.h"

namespace {

struct Overlays : Playing {};

TEST_F(Overlays, TheClockMovesTheTimeAndGoesBack) {
  devtools::showOverlays({"fps", "memory", "clock"});
  go(SCENE_SHOP);
  picture("overlays");
  EXPECT_EQ(textOf("lblFPS"), "20.00");
  EXPECT_TRUE(shows(" MB Allocated"));
  const int64_t before = now();
  tap("plus_86400");
  tap("plus_3600");
  tap("minus_60");
  EXPECT_NEAR(double(now() - before), TimeManager::DAY_SEC + TimeManager::HOUR_SEC - 60, 10);
  const CalendarTime now = TimeManager::ToCalendarTime(::now());
  EXPECT_TRUE(shows("UTC Time " + std::to_string(now.year) + '-' + std::to_string(now.month) + '-' +
                    std::to_string(now.day) + ' ' + std::to_string(now.hour) + ':'));
  tap("btn_reset");
  EXPECT_NEAR(double(::now() - before), 0, 10);
  tap("btn_fold");
  EXPECT_FALSE(shows("UTC Time"));
}

struct OverlaysFromTheStart : Playing {
  OverlaysFromTheStart() { startsAsAWhole = true; }
};

TEST_F(OverlaysFromTheStart, StayWhenTheGameBeginsAgainAsDoesTheInspector) {
  devtools::showOverlays({"fps", "clock"});
  std::vector<std::string> words{"--inspect"};
  devtools::takeInspect(words);
  devtools::startInspector();
  downloadAndPlay(*this);
  waitUntil([this] { return scene() == SCENE_LOBBY && player().isOnline(); }, 40);
  pass(2);
  servers().cut();
  waitFor(connectionLost, 20);
  tap("OK");
  waitUntil([this] { return scene() == SCENE_LOGIN; }, 40);
  waitFor("UTC Time", 40);
  pass(1);
  picture("begun_again");
  EXPECT_TRUE(shows("20.00") && shows("@developer_reset"));
  EXPECT_TRUE(world().find("Inspector"));
  devtools::takeInspect(words);  // the other tests go without
}

}  // namespace
