/*
 * Checks the small helpers for angles, boxes, trees, lists and coloured text. Tests that need a
 * scene make a world of their own first and create their objects afterwards.
 */
#include <gmock/gmock.h>

#include "core/color_markup.h"
#include "core/list_ex.h"
#include "core/math_ex.h"
#include "core/owned_items.h"
#include "core/scene_object_ex.h"
#include "engine/world.h"
#include "testing/log_watch.h"

namespace {

using testing::ElementsAre;

TEST(MathEx, AnglesAndBoxes) {
  EXPECT_FLOAT_EQ(MathEx::Vec2Angle({0, 0}, {0, 1}), 90);
  EXPECT_FLOAT_EQ(MathEx::Vec2Angle({0, 0}, {0, -1}), 270);
  // Two equal points have no direction between them; the angle must still be 0.
  EXPECT_EQ(MathEx::Vec2Angle({3, 3}, {3, 3}), 0);
  EXPECT_FLOAT_EQ(MathEx::Vec3Angle({0, 0, 1}, {1, 0, 0}), 90);
  EXPECT_FLOAT_EQ(MathEx::Vec3Angle({0, 0, 1}, {-1, 0, 0}), 270);
  // The limits are the wrong way round, 5 above 0, and the answer must be 0.
  EXPECT_EQ(MathEx::Clamp(7, 5, 0), 0);

  engine::World world;
  engine::Object& tower = engine::Object::create("tower");
  tower.setPosition({10, 0, 0});
  tower.setAngles({0, 90, 0});
  // Turned by 90 degrees the tower looks along x, so 13 lies ahead of its place at 10.
  const engine::Box ahead = MathEx::CreateBounds(tower, 1, 0, 2, 4, 4);
  EXPECT_TRUE(ahead.contains({13, 1, 0}));
  EXPECT_FALSE(ahead.contains({10, 1, 0}));
  // The middle between the points is (2, 1, 0), and the expected edges lie 1 away from it.
  const engine::Box over = MathEx::CreateBounds({0, 1, 0}, {4, 1, 0}, 0.5f);
  EXPECT_FLOAT_EQ(over.low.x, 1);
  EXPECT_FLOAT_EQ(over.high.y, 2);
}

TEST(SceneObjectEx, FindsItsWay) {
  // Announced beforehand, for the search for A/X/C below logs that X is missing.
  expectError("trChild == null X");
  engine::World world;
  engine::Object& top = engine::Object::create("A");
  engine::Object& middle = engine::Object::create("B", &top);
  engine::Object& leaf = engine::Object::create("C", &middle);
  engine::Object& other = engine::Object::create("D", &middle);
  EXPECT_EQ(SceneObjectEx::GetFullName(leaf), "/A/B/C");
  EXPECT_EQ(SceneObjectEx::GetSceneObjectByFullName(top, "A/B/C").get(), &leaf);
  // The path may leave out the object it starts from.
  EXPECT_EQ(SceneObjectEx::GetSceneObjectByFullName(top, "B").get(), &middle);
  EXPECT_EQ(SceneObjectEx::GetSceneObjectByFullName(top, "").get(), &top);
  EXPECT_FALSE(SceneObjectEx::GetSceneObjectByFullName(top, "A/X/C"));
  EXPECT_THAT(SceneObjectEx::Sibling(leaf), ElementsAre(engine::Ref<engine::Object>(other)));
  auto& mesh = top.add<engine::MeshRenderer>();
  EXPECT_EQ(SceneObjectEx::FindUpward(leaf, "MeshRenderer").get(), &top);
  EXPECT_FALSE(SceneObjectEx::FindUpward(leaf, "Camera"));

  mesh.mesh = engine::Mesh::quad();
  top.setPosition({3, 0, 0});
  top.setScale({2, 4, 1});
  // Corners 0.5 from the middle, scaled by 2 and 4 and moved by 3, give x from 2 to 4 and y from
  // -2 to 2.
  const engine::Box box = SceneObjectEx::GetMinMaxOnMesh(mesh);
  EXPECT_EQ(box.low, engine::Vec3(2, -2, 0));
  EXPECT_EQ(box.high, engine::Vec3(4, 2, 0));
}

TEST(Lists, MissingElementsReadAsEmptyOnes) {
  const std::vector<int> list{1, 2, 3};
  const std::map<std::string, std::string> map{{"a", "x"}};
  EXPECT_EQ(ListEx::Get(list, 2), 3);
  EXPECT_EQ(ListEx::Get(list, 3) + ListEx::Get(list, -1), 0);
  EXPECT_EQ(ListEx::Get(map, "a") + ListEx::Get(map, "b"), "x");

  CustomDictionary<int64_t, int> items;
  items.Add(1, 5);
  ownedItemsChanged = false;
  EXPECT_THROW(items.Add(1, 6), std::invalid_argument);
  EXPECT_FALSE(ownedItemsChanged);
  // Key 9 was never added, yet Remove sets the flag whatever it finds.
  items.Remove(9);
  EXPECT_TRUE(ownedItemsChanged);
}

TEST(ColorMarkup, NamesTheColour) {
  EXPECT_EQ(ExtensionDefine::ToColor("five", engine::Color::hex(0xff0000ff)),
            "<color=#FF0000FF>five</color>");
  EXPECT_EQ(ExtensionDefine::ToWidgetColor("five", engine::Color::hex(0x33669980)), "[33669980]five[-]");
}

}  // namespace
