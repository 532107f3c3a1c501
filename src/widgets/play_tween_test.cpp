#include "widgets/play_tween.h"

#include <gtest/gtest.h>

#include "widgets/test_screen.h"
#include "widgets/tweens.h"

namespace widget {
namespace {

using namespace engine;

struct PlayTweenTest : testing::Test, TestScreen {
  Object& object = box("a", {0, 0, 100, 100});
};

TEST_F(PlayTweenTest, AnAccordionOpensAndCloses) {
  Object& body = box("body", {0, 0, 100, 100});
  body.setActive(false);
  TweenHeight& tween = body.add<TweenHeight>();
  tween.from = 0;
  tween.to = 300;
  tween.duration = 0.2f;
  PlayTween& header = object.add<PlayTween>();
  header.target = body;
  header.direction = PlayTween::Direction::toggle;
  header.showFirst = header.hideAfterReverse = true;
  tap({-40, 0});
  frame(3);
  EXPECT_TRUE(body.active());
  EXPECT_EQ(body.get<Widget>()->height(), 300);
  body.get<Collider>()->setEnabled(false);
  tap({-40, 0});
  EXPECT_TRUE(body.active());
  frame(3);
  EXPECT_FALSE(body.active());
}

}  // namespace
}  // namespace widget
