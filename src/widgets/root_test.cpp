#include "widgets/root.h"

#include "widgets/label.h"
#include "widgets/test_widgets.h"

namespace widget {
namespace {

using engine::Screen;
using engine::Vec2;
using engine::Vec3;
using RootTest = WidgetTest;

TEST_F(RootTest, TheScreenIs1280UnitsWide) {
  struct Case {
    int width, height, active;
  };
  Root& top = *root.get<Root>();
  for (const Case& one : {Case{1920, 1080, 720}, Case{2400, 1080, 576}, Case{1024, 768, 960}}) {
    Screen::resize(one.width, one.height);
    world.frame(0.1);
    EXPECT_EQ(top.activeHeight(), one.active);
    EXPECT_EQ(top.size(), Vec2(1280, one.active));
    EXPECT_FLOAT_EQ(root.scale().x, 2.f / one.active);
  }
  top.fit(0, 100);
  EXPECT_EQ(top.activeHeight(), 960);
}

TEST_F(RootTest, AnchorsKeepToTheirSide) {
  Anchor& anchor = add<Anchor>("corner");
  anchor.side = Side::topRight;
  anchor.offset = {-4, 0};
  anchor.place();
  EXPECT_NEAR((anchor.object().position() - Vec3(60, 36)).length(), 0, 1e-3f);
  Screen::resize(100, 100);
  world.frame(0.1);
  EXPECT_NEAR((anchor.object().position() - Vec3(636, 640)).length(), 0, 1e-2f);
}

TEST_F(RootTest, LettersAreSharpInALargerWindow) {
  Label& label = add<Label>("label");
  label.setSize(1000, 100);
  label.setFontSize(60);
  label.setText("Sharp");
  for (const bool isHidden : {false, true}) {
    Screen::resize(320, 180);
    world.frame(0.1);
    Screen::draw();
    label.object().setActive(!isHidden);
    Screen::resize(640, 360);
    world.frame(0.1);
    label.object().setActive(true);
    const engine::Picture drawn = Screen::draw();
    label.markChanged();
    EXPECT_TRUE(drawn.pixels == Screen::draw().pixels) << isHidden;
  }
}

}  // namespace
}  // namespace widget
