#include "widgets/scroll_view.h"

#include <gmock/gmock.h>

#include "widgets/listener.h"
#include "widgets/spring.h"
#include "widgets/test_screen.h"

namespace widget {
namespace {

using namespace engine;
using testing::FloatNear;

// A view of 200 x 300 over rows of 200 x 100.
struct ScrollViewTest : testing::Test, TestScreen {
  Object& list = Object::create("ScrollView", &anchor);
  Panel& panel = list.add<Panel>();
  ScrollView& view = list.add<ScrollView>();
  Object& rows = Object::create("Grid", &list);

  ScrollViewTest() {
    list.setPosition({10, 20});
    panel.setClipping(Clipping::soft);
    panel.setClipRegion({0, 0}, {200, 300});
    fill(10);
  }
  void fill(int count) {
    while (rows.childCount() > 0) rows.child(0).destroyNow();
    for (int i = 0; i < count; ++i) box("row", {0, -100.f * i, 200, 100}, 0, &rows);
    view.resetPosition();
  }
  // How far the content is scrolled, as long as panel and clip agree on it.
  float scrolled() const {
    EXPECT_FLOAT_EQ(list.position().y - 20, -panel.clipOffset().y);
    return list.position().y - 20;
  }
};

TEST_F(ScrollViewTest, MovesAndStaysWithinItsContent) {
  const float start = scrolled();
  EXPECT_NEAR(start, 100, 0.01f) << "the first row's upper edge stands at the clip's";
  struct Case {
    float by;
    bool instantly, tooFar;
    float ends;  // from the start
  };
  const Case cases[] = {{250, true, false, 250},  {5000, true, true, 700},  {-80, true, true, 0},
                        {250, false, false, 250}, {5000, false, true, 700}, {-80, false, true, 0}};
  for (const Case& one : cases) {
    view.resetPosition();
    view.moveBy({0, one.by});
    EXPECT_EQ(view.restrictWithinBounds(one.instantly), one.tooFar);
    EXPECT_NEAR(scrolled() - start, one.instantly ? one.ends : one.by, 0.01f);
    frame(30);
    EXPECT_NEAR(scrolled() - start, one.ends, 0.01f);
  }
  view.moveBy({0, 5000});
  EXPECT_FALSE(view.restrictWithinBounds(true, true, false)) << "the other axis is left alone";
  fill(2);
  EXPECT_NEAR(scrolled(), start, 0.01f) << "what fits rests at the start";
  view.moveBy({0, 30});
  view.restrictWithinBounds(true);
  EXPECT_NEAR(scrolled(), start, 0.01f);
}

TEST_F(ScrollViewTest, RowsPassTheirTouchesOn) {
  const float start = scrolled();
  int clicks = 0;
  Events::get().clicked.add([&](Object&) { ++clicks; });
  tap({10, 20});
  EXPECT_EQ(clicks, 1);
  down({10, 20});
  move({40, 120});
  EXPECT_NEAR(scrolled() - start, 100, 0.01f) << "only along its axis";
  frame(5);
  up({40, 120});
  EXPECT_EQ(clicks, 1) << "whoever scrolls does not click";
  frame(10);
  EXPECT_NEAR(scrolled() - start, 100, 1) << "a finger that rested leaves no momentum";
  down({10, 20});
  move({10, 60});
  up({10, 100});
  frame(30);
  EXPECT_GT(scrolled() - start, 250) << "a fling goes on";
  const float now = scrolled();
  frame(5);
  EXPECT_EQ(scrolled(), now);
  down({10, 20});
  move({10, -1000});
  up({10, -1000});
  frame(30);
  EXPECT_NEAR(scrolled(), start, 0.01f) << "pulled over the edge, it comes back";
  fill(3);
  down({10, 20});
  move({10, 120});
  EXPECT_NEAR(scrolled(), start, 0.01f) << "what fits does not move";
}

TEST_F(ScrollViewTest, TheWheelAndAFingerMoveItFromWhateverLiesInIt) {
  const float start = scrolled();
  const auto isMoved = [&](Vec2 from) {
    Input::get().movePointer(from + Vec2{640, 360});
    Input::get().scroll({0, -1});
    frame(20);
    const bool byWheel = scrolled() > start + 5;
    view.resetPosition();
    down(from);
    move(from + Vec2{0, 100});
    frame(5);
    up(from + Vec2{0, 100});
    const bool byFinger = scrolled() > start + 5;
    view.resetPosition();
    EXPECT_EQ(byWheel, byFinger);
    return byFinger;
  };
  box("icon", {0, 0, 50, 50}, 1, &rows.child(0)).add<Receiver>();
  EXPECT_TRUE(isMoved({10, 120})) << "it came into its row only now";
  // What is dragged itself.
  box("amount", {60, 0, 50, 50}, 1, &rows.child(0)).add<Slider>();
  Listener::of(box("dial", {-60, 0, 50, 50}, 1, &rows.child(0))).drag.add([](Object&, Vec2) {});
  EXPECT_FALSE(isMoved({70, 120}) || isMoved({-50, 120}));
}

TEST_F(ScrollViewTest, BarsAndViewFollowEachOther) {
  const float start = scrolled();
  Object& track = box("bar", {300, 0, 10, 300});
  ScrollBar& bar = track.add<ScrollBar>();
  bar.foreground = box("thumb", {300, 0, 10, 300}, 1).get<Widget>();
  view.setBar(true, bar);
  frame();
  int told = 0;
  bar.changed.add([&] { ++told; });
  view.updateScrollBars();
  EXPECT_THAT(bar.size(), FloatNear(0.3f, 1e-5f));
  EXPECT_EQ(bar.foreground->height(), 90);
  view.moveBy({0, 350});
  view.updateScrollBars(false);
  EXPECT_FLOAT_EQ(bar.value(), 0.5f);
  EXPECT_EQ(told, 0);
  bar.setValue(1);
  EXPECT_NEAR(scrolled() - start, 700, 0.01f);
  EXPECT_EQ(told, 1);
  // The thumb is held where it was taken.
  down({300, -110});
  move({300, 100});
  EXPECT_FLOAT_EQ(bar.value(), 0);
  EXPECT_NEAR(scrolled(), start, 0.01f);
  view.setBar(true, {});
  bar.setValue(1);
  EXPECT_NEAR(scrolled(), start, 0.01f);
}

TEST_F(ScrollViewTest, TheNearestChildSettlesInTheMiddle) {
  CenterOnChild& center = rows.add<CenterOnChild>();
  std::vector<size_t> chosen;
  center.centered.add([&](Object& child) { chosen.push_back(child.siblingIndex()); });
  frame(30);
  const float start = scrolled();
  down({10, 20});
  move({10, 140});
  frame(5);
  up({10, 140});
  frame(30);
  EXPECT_THAT(chosen, testing::ElementsAre(1, 2));
  EXPECT_NEAR(scrolled() - start, 100, 0.1f);
  center.centerOn(rows.child(6));
  frame(30);
  EXPECT_NEAR(scrolled() - start, 500, 0.1f);
}

}  // namespace
}  // namespace widget
