#include "core/singleton_obj.h"

#include <gtest/gtest.h>

#include "core/coroutine_manager.h"
#include "testing/log_watch.h"

TEST(Singletons, AreMadeOnFirstUseAndOutliveScenes) {
  engine::World world;
  expectError("no scene called another");
  EXPECT_FALSE(CoroutineManager::IsVaild());
  EXPECT_EQ(CoroutineManager::Instance().object().name(), "_CoroutineManager");
  const engine::Ref<CoroutineManager> one = CoroutineManager::Instance();
  world.loadScene("another");
  for (int i = 0; i < 4; ++i) world.frame(0.25);
  EXPECT_EQ(one.get(), &CoroutineManager::Instance());
}
