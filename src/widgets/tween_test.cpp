#include <gmock/gmock.h>

#include "widgets/test_screen.h"
#include "widgets/tweens.h"

namespace widget {
namespace {

using namespace engine;

struct WidgetTweenTest : testing::Test, TestScreen {
  Object& object = box("a", {0, 0, 100, 100});
  // The x of each of the next frames.
  std::vector<int> next(int count) {
    std::vector<int> xs;
    for (; count > 0; --count) {
      frame();
      xs.push_back(std::lround(object.position().x));
    }
    return xs;
  }
};

TEST_F(WidgetTweenTest, EachStyleMovesInItsOwnWay) {
  struct Case {
    Tween::Style style;
    bool forwards;
    float delay;
    const char* curve;
    std::vector<int> xs;
  };
  const Case cases[] = {
      {Tween::Style::once, true, 0, "", {25, 50, 75, 100, 100}},
      {Tween::Style::once, false, 0, "", {75, 50, 25, 0, 0}},
      {Tween::Style::once, true, 0.2f, "", {7, 0, 25, 50, 75}},
      {Tween::Style::loop, true, 0, "", {25, 50, 75, 0, 25}},
      {Tween::Style::backAndForth, true, 0, "", {25, 50, 75, 100, 75, 50, 25, 0, 25}},
      {Tween::Style::once, true, 0, "linear 0:0 0.5:2 1:1", {100, 200, 150, 100}},
  };
  for (const Case& one : cases) {
    object.setPosition({7, 0});
    TweenPosition& tween = object.add<TweenPosition>();
    tween.from = {0, 0};
    tween.to = {100, 0};
    tween.duration = 0.4f;
    tween.delay = one.delay;
    tween.style = one.style;
    if (*one.curve != 0) tween.curve = Curve::parse(one.curve);
    tween.setProgress(one.forwards ? 0 : 1);
    tween.setEnabled(false);
    tween.play(one.forwards);
    EXPECT_EQ(next(one.xs.size()), one.xs) << int(one.style) << one.forwards << one.delay;
    EXPECT_EQ(tween.isEnabled(), one.style != Tween::Style::once || one.delay > 0);
    tween.destroyNow();
  }
}

TEST_F(WidgetTweenTest, BeginGoesFromTheCurrentValue) {
  object.setPosition({40, 0});
  int finished = 0;
  TweenPosition::begin(object, 0.2f, {80, 0}).whenFinished([&] { ++finished; });
  EXPECT_EQ(next(2), (std::vector{60, 80}));
  EXPECT_EQ(finished, 1);
  TweenPosition& again = TweenPosition::begin(object, 0, {5, 0});
  EXPECT_EQ(object.position().x, 5);
  EXPECT_FALSE(again.isEnabled());
  EXPECT_EQ(object.all<TweenPosition>().size(), 1u);
  EXPECT_EQ(finished, 1);
  object.setAngles({0, 0, 350});
  TweenRotation::begin(object, 0.2f, {0, 0, 20});
  frame();
  EXPECT_NEAR(object.angles().z, 5, 0.01f);
}

}  // namespace
}  // namespace widget
