#include "widgets/progress_bar.h"

#include <gmock/gmock.h>

#include "widgets/test_screen.h"

namespace widget {
namespace {

using namespace engine;
using testing::ElementsAre;

struct ProgressBarTest : testing::Test, TestScreen {};

TEST_F(ProgressBarTest, ABarTellsChangesOnly) {
  ProgressBar& bar = box("bar", {0, 0, 200, 20}).add<ProgressBar>();
  std::vector<float> told;
  bar.changed.add([&] { told.push_back(bar.value()); });
  bar.setValue(0.5f);
  bar.setValue(0.5f);
  bar.setValue(7);
  bar.setValue(0.25f, false);
  bar.setValue(ProgressBar::unset);
  bar.setValue(0);
  EXPECT_THAT(told, ElementsAre(0.5f, 1, 0));
}

TEST_F(ProgressBarTest, ASliderFollowsTheTouchOnItselfAndItsThumb) {
  Object& object = box("volume", {0, 0, 200, 20});
  Slider& slider = object.add<Slider>();
  slider.foreground = object.get<Widget>();
  slider.thumb = box("thumb", {0, 0, 30, 30}, 1);
  frame();
  down({-50, 0});
  EXPECT_NEAR(slider.value(), 0.25f, 0.001f);
  EXPECT_NEAR(slider.thumb->position().x, -50, 0.1f);
  up({0, 0});
  down({0, 10});
  move({500, 10});
  EXPECT_EQ(slider.value(), 1);
}

TEST_F(ProgressBarTest, AScrollBarsThumbFollowsItsTrack) {
  Object& track = box("bar", {0, 0, 10, 300});
  ScrollBar& bar = track.add<ScrollBar>();
  bar.foreground = box("thumb", {0, 0, 10, 300}, 1, &track).get<Widget>();
  frame();
  track.get<Widget>()->setHeight(200);
  frame();
  EXPECT_EQ(bar.foreground->height(), 200);
}

}  // namespace
}  // namespace widget
