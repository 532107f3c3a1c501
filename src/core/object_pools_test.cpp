#include "core/object_pools.h"

#include <gmock/gmock.h>

#include "engine/clip.h"
#include "engine/world.h"

namespace {

TEST(ObjectPools, UseTheirCopiesAgain) {
  engine::World world;
  engine::Object& board = engine::Object::create("board");
  engine::Object& original = engine::Object::create("clock");
  original.add<engine::ClipPlayer>();
  original.setActive(false);
  InGameObjectPool<engine::ClipPlayer> pool(&board, original);
  const engine::Ref<engine::ClipPlayer> first = pool.rent(), second = pool.rent();
  EXPECT_EQ(board.childCount(), 2u);
  EXPECT_TRUE(first->object().activeInHierarchy());
  pool.giveBack(first);
  EXPECT_FALSE(first->object().active());
  EXPECT_EQ(pool.rent(), first);
  second->object().destroyNow();
  pool.giveBack(second);
  EXPECT_EQ(pool.count(), 0u);
}

}  // namespace
