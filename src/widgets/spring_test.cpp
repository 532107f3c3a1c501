#include "widgets/spring.h"

#include <gtest/gtest.h>

#include "widgets/test_screen.h"

namespace widget {
namespace {

using namespace engine;

struct SpringTest : testing::Test, TestScreen {
  Object& object = box("a", {0, 0, 100, 100});
};

TEST_F(SpringTest, SpringsArriveHoweverLongAFrameLasts) {
  // A strength of 10 leaves 0.99 of the way each millisecond.
  EXPECT_NEAR(springPart(10, 0.1f), 1 - std::pow(0.99f, 100), 1e-5f);
  EXPECT_EQ(springPart(2000, 0.01f), 1);
  EXPECT_EQ(springPart(10, 30), springPart(10, 1));
  PositionSpring& spring = PositionSpring::begin(object, {100, 0});
  int finished = 0;
  spring.finished.add([&] { ++finished; });
  frame();
  EXPECT_NEAR(object.position().x, 63.4f, 0.1f);
  frame(20);
  EXPECT_EQ(object.position().x, 100);
  EXPECT_FALSE(spring.isEnabled());
  EXPECT_EQ(finished, 1);
}

}  // namespace
}  // namespace widget
