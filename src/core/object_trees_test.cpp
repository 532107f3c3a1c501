#include "core/object_trees.h"

#include <gmock/gmock.h>

#include "engine/sprite_renderer.h"
#include "engine/world.h"

namespace {

using engine::Object;
using engine::Ref;

struct ObjectTrees : testing::Test {
  engine::World world;
  Object& top = Object::create("top");
};

TEST_F(ObjectTrees, ChildrenLeaveTheTreeAtOnce) {
  const Ref<Object> first = Object::create("row", &top);
  Object::create("row", &top);
  util::DestroyChildrenDetached(top);
  EXPECT_EQ(top.childCount(), 0u);
  world.frame(0.1);
  EXPECT_FALSE(first);
}

TEST_F(ObjectTrees, AMirroredModelTellsAllItsMaterials) {
  auto& hidden = Object::create("hat", &top).add<engine::SpriteRenderer>();
  hidden.object().setActive(false);
  util::FlipMesh(top, true, {2, 3, 4});
  EXPECT_EQ(top.scale(), engine::Vec3(-2, 3, 4));
  EXPECT_EQ(hidden.material().values.get<float>("_PivotFactor"), -2);
}

}  // namespace
