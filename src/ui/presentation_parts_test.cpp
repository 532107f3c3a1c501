#include "ui/presentation_parts.h"

#include <gtest/gtest.h>

#include "engine/world.h"

namespace {

using engine::Object;

struct PartsTest : testing::Test {
  engine::World world;
  Object& object = Object::create("object");
};

TEST_F(PartsTest, FrameGrowsWithItsLabels) {
  auto& frame = object.add<widget::Widget>();
  frame.setSize(200, 40);
  auto& resize = object.add<ResizeByLabel>();
  for (const auto [width, height] : {std::pair{80, 24}, {130, 18}}) {
    auto& label = Object::create("label", &object).add<widget::Label>();
    label.setOverflow(widget::Overflow::clamp);
    label.setSize(width, height);
    resize._baseLabel.push_back(label);
  }
  world.frame(0.1);
  EXPECT_EQ(frame.width(), 230);
  EXPECT_EQ(frame.height(), 44);
}

TEST_F(PartsTest, TurnsAboutTheWorldsAxis) {
  object.setAngles({0, 0, 90});
  auto& turn = object.add<Rotate>();
  turn._type = Rotate::TYPE::Y;
  world.frame(0.5);
  const engine::Vec3 forward = object.worldRotation() * engine::Vec3(0, 0, 1);
  EXPECT_NEAR(forward.x, 1, 0.001f);
}

TEST_F(PartsTest, StorySceneEndsWithItsLastClip) {
  auto& player = object.add<engine::ClipPlayer>();
  player.add(engine::Clip::parse(R"(<clip name="one" length="0.2"/>)"));
  player.add(engine::Clip::parse(R"(<clip name="two" length="0.2"/>)"));
  object.add<StorySceneAniPlayer>();
  const engine::Ref<Object> scene = object;
  for (int i = 0; i < 3; ++i) world.frame(0.1);
  ASSERT_TRUE(scene);
  EXPECT_TRUE(player.playing("two"));
  for (int i = 0; i < 4; ++i) world.frame(0.1);
  EXPECT_FALSE(scene);
}

}  // namespace
