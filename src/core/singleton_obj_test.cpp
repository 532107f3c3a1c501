#include "core/singleton_obj.h"

#include <gtest/gtest.h>

#include "core/schedule_manager.h"
#include "testing/log_watch.h"

TEST(Singletons, AreMadeOnFirstUseAndOutliveScenes) {
  engine::World world;
  expectError("no scene called another");
  EXPECT_FALSE(ScheduleManager::IsVaild());
  EXPECT_EQ(ScheduleManager::Instance().object().name(), "_ScheduleManager");
  const engine::Ref<ScheduleManager> one = ScheduleManager::Instance();
  world.loadScene("another");
  for (int i = 0; i < 4; ++i) world.frame(0.25);
  EXPECT_EQ(one.get(), &ScheduleManager::Instance());
}
