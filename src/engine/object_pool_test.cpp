#include "engine/object_pool.h"

#include <gtest/gtest.h>

#include "engine/world.h"

namespace engine {
namespace {

struct Pooled : Component {};

struct Pool final : ObjectPool<Pooled> {
  int made = 0;
  Ref<Pooled> createInstance() override { return Object::create(std::to_string(++made)).add<Pooled>(); }
};

TEST(ObjectPool, UsesObjectsAgain) {
  World world;
  Pool pool;
  startFree(pool.preload(3, 2));
  EXPECT_EQ(pool.count(), 2);
  world.frame(0.1);
  EXPECT_EQ(pool.count(), 3);
  const Ref<Pooled> one = pool.rent();
  pool.rent();
  EXPECT_TRUE(one->object().active());
  pool.giveBack(one);
  pool.giveBack(one);
  EXPECT_FALSE(one->object().active());
  EXPECT_EQ(pool.count(), 2);
  EXPECT_EQ(pool.rent(), one);
  EXPECT_TRUE(one->object().active());
  pool.giveBack(one);
  one->object().destroyNow();
  EXPECT_NE(pool.rent(), nullptr);
  EXPECT_NE(pool.rent(), nullptr);
  EXPECT_EQ(pool.made, 4);
}

}  // namespace
}  // namespace engine
