/*
 * Checks on a test screen that buttons come back in their own colour and size after being pressed,
 * switched off, or hidden in the middle of a change.
 */
#include "widgets/button.h"

#include <gtest/gtest.h>

#include "widgets/test_screen.h"

namespace widget {
namespace {

using namespace engine;

struct ButtonTest : testing::Test, TestScreen {};

TEST_F(ButtonTest, ADisabledButtonLooksItAndKeepsItsColour) {
  Object& object = box("ok", {0, 0, 100, 100});
  Button& button = object.add<Button>();
  int clicks = 0;
  button.clicked.add([&] { ++clicks; });
  const Ref<Widget> widget = object.get<Widget>();
  widget->setColor({1, 0.5f, 0, 1});
  down({0, 0});
  frame(2);
  EXPECT_LT(widget->color().r, 1);
  // adopt() has to keep this alpha while the red is still tinted; taking over the whole shown
  // colour would make the pressed red permanent.
  widget->setAlpha(0.5f);  // a popup that fades out meanwhile
  up({0, 0});
  frame(2);
  EXPECT_EQ(widget->color(), Color(1, 0.5f, 0, 0.5f));
  button.setUsable(false);
  EXPECT_EQ(button.state(), Button::State::disabled);
  frame(2);
  EXPECT_LT(widget->color().r, 1);
  tap({0, 0});
  // The one click comes from the down and up before; the tap on the disabled button adds none.
  EXPECT_EQ(clicks, 1);
  button.setUsable(true);
  frame(2);
  EXPECT_EQ(widget->color(), Color(1, 0.5f, 0, 0.5f));
}

TEST_F(ButtonTest, AButtonThatClosesItsOwnScreenComesBackBright) {
  Object& screen = Object::create("screen", &anchor);
  Object& back = box("back", {0, 0, 100, 100}, 0, &screen);
  // The screen goes inactive inside the click, so enabled() has to restore the colour later.
  back.add<Button>().clicked.add([&] { screen.setActive(false); });
  down({0, 0});
  frame(3);
  up({0, 0});
  frame(2);
  screen.setActive(true);
  frame(2);
  EXPECT_EQ(back.get<Widget>()->color(), Color());
}

TEST_F(ButtonTest, AButtonThatIsHiddenWhilePressedComesBackInItsSize) {
  Object& button = box("ok", {0, 0, 100, 100});
  // Long enough that the object is hidden while it still shrinks.
  button.add<PressScale>().duration = 0.3f;
  down({0, 0});
  button.setActive(false);
  up({0, 0});
  button.setActive(true);
  frame(5);
  EXPECT_EQ(button.scale(), Vec3(1, 1, 1));
}

}  // namespace
}  // namespace widget
