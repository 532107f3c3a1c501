#include "ui/parts/screen_shape.h"

#include "ui/parts/test_parts.h"

namespace {

using namespace engine;
using namespace widget;

struct ScreenShape : PartsScreen {};

TEST_F(ScreenShape, AnAnchorIsPlacedAnewWhenTheDeviceIsTurned) {
  load(R"(<anchor path="AnchorTop" enabled="0"><component class="AnchorController"/></anchor>)");
  top->setParent(nullptr);  // the root places the anchors below it by itself
  frame(2);
  EXPECT_EQ(at("AnchorTop").worldPosition().y, 0);
  Screen::resize(720, 1280);
  for (int twice = 0; twice < 2; ++twice) {
    at("AnchorTop").setPosition({}), frame(2);
    EXPECT_NEAR(at("AnchorTop").worldPosition().y, 1, 0.01f);
  }
}

TEST_F(ScreenShape, ARightAnchorStaysAtTheEdgeOfWideScreens) {
  for (const auto [width, height, moved] : {std::tuple{1920, 1080, 0}, {2400, 1080, 160}, {1024, 768, 0}}) {
    Screen::resize(width, height);
    Object& part = Object::create("part");
    part.add<RightAnchor>();
    EXPECT_NEAR(part.position().x, moved, 0.01f);
  }
}

}  // namespace
