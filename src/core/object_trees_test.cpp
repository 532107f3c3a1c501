/*
 * Checks removal, clip names and mirroring on a small tree below one top object.
 */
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
  Object::create("head", &top);
  Object::create("row", &top);
  EXPECT_EQ(util::GetRootedPath(first.get()), "/top/row");
  // Has to take both rows, though the head stands between them.
  util::DestoryChildren(top, "row");
  ASSERT_EQ(top.childCount(), 1u);
  EXPECT_EQ(util::GetFullPath(&top.child(0)), "top/head");
  util::DestroyChildrenDetached(top);
  EXPECT_EQ(top.childCount(), 0u);
  // The Ref is looked at only after a frame, by which time the destroyed row must be gone.
  world.frame(0.1);
  EXPECT_FALSE(first);
}

TEST_F(ObjectTrees, ClipsHaveNamesByTheirPlace) {
  auto& player = top.add<engine::ClipPlayer>();
  for (const char* name : {"in", "out"}) player.add(engine::Clip::parse("<clip length='1'/>"), name);
  EXPECT_EQ(util::GetAnimationClip(1, player), "out");
  EXPECT_EQ(util::GetAnimationClip(2, player), "");
}

TEST_F(ObjectTrees, AMirroredModelTellsAllItsMaterials) {
  auto& hidden = Object::create("hat", &top).add<engine::SpriteRenderer>();
  // Switched off, so that the test fails if FlipMesh visits active renderers only.
  hidden.object().setActive(false);
  util::FlipMesh(top, true, {2, 3, 4});
  EXPECT_EQ(top.scale(), engine::Vec3(-2, 3, 4));
  EXPECT_EQ(hidden.material().values.get<float>("_PivotFactor"), -2);
}

}  // namespace
