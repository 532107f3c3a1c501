#include "core/math_ex.h"

#include <gmock/gmock.h>

#include "engine/world.h"

namespace {

TEST(MathEx, AnglesRunFromNoneToAWholeTurn) {
  EXPECT_FLOAT_EQ(MathEx::Vec2Angle({0, 0}, {0, 1}), 90);
  EXPECT_FLOAT_EQ(MathEx::Vec2Angle({0, 0}, {0, -1}), 270);
  EXPECT_EQ(MathEx::Vec2Angle({3, 3}, {3, 3}), 0);
  EXPECT_FLOAT_EQ(MathEx::Vec3Angle({0, 0, 1}, {1, 0, 0}), 90);
  EXPECT_FLOAT_EQ(MathEx::Vec3Angle({0, 0, 1}, {-1, 0, 0}), 270);
}

TEST(MathEx, RangesMayRunBackwardsAndBeLeft) {
  EXPECT_EQ(MathEx::Clamp(7, 5, 0), 0);
  EXPECT_EQ(util::Remap(15.0, 0, 10, 100, 200), 250);
}

TEST(MathEx, ABoxStandsAheadOfItsObject) {
  engine::World world;
  engine::Object& tower = engine::Object::create("tower");
  tower.setPosition({10, 0, 0});
  tower.setAngles({0, 90, 0});
  const engine::Box ahead = MathEx::CreateBounds(tower, 1, 0, 2, 4, 4);
  EXPECT_TRUE(ahead.contains({13, 1, 0}));
  EXPECT_FALSE(ahead.contains({10, 1, 0}));
  const engine::Box over = MathEx::CreateBounds({0, 1, 0}, {4, 1, 0}, 0.5f);
  EXPECT_FLOAT_EQ(over.low.x, 1);
  EXPECT_FLOAT_EQ(over.high.y, 2);
}

}  // namespace
