/*
 * Checks curves parsed from text: smooth, linear, stepped and with slopes of their own.
 */
#include "engine/curve.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Curve, RunsThroughItsKeysWithoutOvershooting) {
  const Curve smooth = Curve::parse("0:0 1:10 2:10 3:0");
  EXPECT_EQ(smooth.at(-1), 0);
  EXPECT_EQ(smooth.at(1), 10);
  EXPECT_EQ(smooth.at(0.5f), 5);
  for (float t = 1; t < 2; t += 0.1f) EXPECT_EQ(smooth.at(t), 10);
  // The slope at 1 is 1.8, which gives 0.275 here; the plain mean of 5 would give -0.125.
  EXPECT_GT(Curve::parse("0:0 1:1 2:10").at(0.5f), 0);
  EXPECT_EQ(Curve::parse("linear 0:0 1:10 3:0").at(2), 5);
  EXPECT_EQ(Curve::parse("step 0:1 1:10").at(0.9f), 1);
  EXPECT_EQ(Curve::parse("0:0/0/4 1:0/-4").at(0.5f), 1);
}

}  // namespace
}  // namespace engine
