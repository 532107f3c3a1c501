#include "widgets/stretch.h"

#include <gtest/gtest.h>

#include "engine/clip.h"
#include "widgets/button.h"
#include "widgets/label.h"
#include "widgets/test_screen.h"

namespace widget {
namespace {

using engine::Object;

struct StretchTest : testing::Test, TestScreen {
  Object& window = Object::create("window", &anchor);
  Object& frameOf = box("frame", {0, 0, 400, 300}, 0, &window);
  Object& title = box("title", {0, 120, 200, 40}, 1, &window);
  Object& ok = box("ok", {0, -120, 200, 40}, 1, &window);

  // The upper edge, from the middle of the screen.
  float top(Object& object) { return bottom(object) + object.get<Widget>()->height(); }
  float bottom(Object& object) {
    return object.worldPosition().y * 360 - object.get<Widget>()->height() / 2.f;
  }
};

TEST_F(StretchTest, AScreenUsesTheHeightThatThereIs) {
  Panel& list = Object::create("list", &window).add<Panel>();
  list.setClipping(Clipping::soft);
  list.setClipRegion({}, {300, 100});
  window.add<FillsScreen>();
  frame();
  // 720 units are 144 more than the lowest screen has: the frame keeps its distance from the upper edge.
  EXPECT_NEAR(top(frameOf), 150 + 72, 1);
  EXPECT_NEAR(top(title), 140 + 72, 1);
  EXPECT_EQ(frameOf.get<Widget>()->height(), 444);
  EXPECT_EQ(list.clipSize().y, 244);
  EXPECT_NEAR(list.clipRect().top(), 50, 1) << "rows begin where they did";
  EXPECT_NEAR(bottom(ok) - bottom(frameOf), 10, 1);
  engine::Screen::resize(1280, 576);
  frame();
  EXPECT_EQ(frameOf.get<Widget>()->height(), 300);
  EXPECT_EQ(ok.position().y, -120);
}

TEST_F(StretchTest, ATabKeepsItsPlaceWhileItsPageGrows) {
  Object& tab = box("tab", {0, 120, 100, 40}, 1, &window);
  tab.add<Button>();
  Object& page = box("page", {0, -160, 380, 280}, 1, &tab);
  window.add<FillsScreen>();
  frame();
  EXPECT_NEAR(top(tab), top(title), 1);
  EXPECT_NEAR(top(page), 100 + 72, 1);
  EXPECT_EQ(page.get<Widget>()->height(), 424);
}

TEST_F(StretchTest, AScreenIsArrangedForItsHeight) {
  window.add<engine::ClipPlayer>().add(engine::Clip::parse(
      R"(<clip name="fit_height"><move path="frame" height="linear 576:300 720:400 960:600"/></clip>)"));
  window.add<FitsHeight>();
  frame();
  EXPECT_EQ(frameOf.get<Widget>()->height(), 400);
  engine::Screen::resize(1280, 840);
  frame();
  EXPECT_EQ(frameOf.get<Widget>()->height(), 500);
}

TEST_F(StretchTest, AWindowIsAsHighAsItsText) {
  Object& text = Object::create("text", &window);
  Label& label = text.add<Label>();
  label.setSize(300, 200);
  label.setText("one line");
  auto& fits = window.add<FitsContent>();
  fits.content = text;
  frame(2);
  const int low = frameOf.get<Widget>()->height();
  EXPECT_LT(low, 160);
  EXPECT_NEAR(top(frameOf), -bottom(frameOf), 1) << "it stays in the middle";
  EXPECT_NEAR(bottom(ok) - bottom(frameOf), 10, 1);
  label.setText("one\ntwo\nthree");
  frame(2);
  EXPECT_GT(frameOf.get<Widget>()->height(), low + 30);
  label.setText(std::string(3000, 'x'));
  frame(2);
  EXPECT_EQ(frameOf.get<Widget>()->height(), 300);
}

}  // namespace
}  // namespace widget
