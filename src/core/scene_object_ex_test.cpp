#include "core/scene_object_ex.h"

#include <gmock/gmock.h>

#include "engine/world.h"
#include "testing/log_watch.h"

namespace {

using testing::ElementsAre;

TEST(SceneObjectEx, FindsObjectsByTheirWholeNameAndUpward) {
  expectError("trChild == null X");
  engine::World world;
  engine::Object& top = engine::Object::create("A");
  engine::Object& middle = engine::Object::create("B", &top);
  engine::Object& leaf = engine::Object::create("C", &middle);
  engine::Object& other = engine::Object::create("D", &middle);
  EXPECT_EQ(SceneObjectEx::GetFullName(leaf), "/A/B/C");
  EXPECT_EQ(SceneObjectEx::GetSceneObjectByFullName(top, "A/B/C").get(), &leaf);
  EXPECT_EQ(SceneObjectEx::GetSceneObjectByFullName(top, "B").get(), &middle);
  EXPECT_EQ(SceneObjectEx::GetSceneObjectByFullName(top, "").get(), &top);
  EXPECT_FALSE(SceneObjectEx::GetSceneObjectByFullName(top, "A/X/C"));
  EXPECT_THAT(SceneObjectEx::Sibling(leaf), ElementsAre(engine::Ref<engine::Object>(other)));
  top.add<engine::MeshRenderer>();
  EXPECT_EQ(SceneObjectEx::FindUpward(leaf, "MeshRenderer").get(), &top);
  EXPECT_FALSE(SceneObjectEx::FindUpward(leaf, "Camera"));
}

TEST(SceneObjectEx, AMeshIsMeasuredWhereItStands) {
  engine::World world;
  engine::Object& top = engine::Object::create("A");
  auto& mesh = top.add<engine::MeshRenderer>();
  mesh.mesh = engine::Mesh::die();
  top.setPosition({3, 0, 0});
  top.setScale({2, 4, 1});
  const engine::Box box = SceneObjectEx::GetMinMaxOnMesh(mesh);
  EXPECT_EQ(box.low, engine::Vec3(2, -2, -0.5f));
  EXPECT_EQ(box.high, engine::Vec3(4, 2, 0.5f));
}

}  // namespace
