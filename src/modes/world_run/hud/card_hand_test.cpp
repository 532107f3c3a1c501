/*
 * Checks the default fan: five cards span -200 to 200 on an arc, nine are cut to five, and a
 * single card lies in the middle.
 */
#include "modes/world_run/hud/card_hand.h"

namespace {

TEST(RunCardEditor, TheFanIsAnArc) {
  const RunCardEditor fan;
  const auto five = fan.GetTargetTransform(5);
  ASSERT_EQ(five.size(), 5u);
  EXPECT_NEAR(five[0].posX, -200, 0.01);
  EXPECT_NEAR(five[0].posY, -10.03, 0.01);
  EXPECT_NEAR(five[0].angleZ, 5.74, 0.01);
  EXPECT_NEAR(five[3].posX, 100, 0.01);
  EXPECT_NEAR(five[3].angleZ, -2.87, 0.01);
  EXPECT_EQ(fan.GetTargetTransform(9).size(), 5u);
  EXPECT_EQ(fan.GetTargetTransform(1)[0].posX, 0);
}

}  // namespace
