#include "core/schedule_manager.h"

#include <gmock/gmock.h>

namespace {

struct ScheduleManagerTest : testing::Test {
  engine::World world;
  void pass(int seconds) {
    for (int i = 0; i < 4 * seconds; ++i) world.frame(0.25);
  }
};

TEST_F(ScheduleManagerTest, SchedulesWaitForTheirCondition) {
  bool waits = true;
  int looks = 0, done = 0;
  ScheduleManager& schedules = ScheduleManager::Instance();
  schedules.AddOrUpdate({"bet",
                         [&] {
                           ++looks;
                           return waits;
                         },
                         [&] { ++done; }});
  schedules.Run("unknown");
  schedules.Run("bet");
  schedules.Run("bet");
  EXPECT_EQ(looks, 1);
  pass(3);
  EXPECT_EQ(looks, 4);

  schedules.Stop("bet");
  waits = false;
  pass(3);
  EXPECT_EQ(done, 0);
  schedules.Run("bet");
  EXPECT_EQ(done, 1);
  pass(3);
  EXPECT_EQ(done, 1);

  // After it has run once it can run again, and takes a new condition while it waits.
  waits = true;
  schedules.Run("bet");
  schedules.AddOrUpdate({"bet", [] { return false; }, [&] { done = 100; }});
  pass(2);
  EXPECT_EQ(done, 2);

  // While the action runs, its schedule has not ended, so the next round can only be asked for afterwards.
  schedules.AddOrUpdate({"again", [] { return false; },
                         [&] {
                           ++done;
                           schedules.Run("again");
                         }});
  schedules.Run("again");
  pass(2);
  EXPECT_EQ(done, 3);
  schedules.Run("again");
  EXPECT_EQ(done, 4);
}

}  // namespace
