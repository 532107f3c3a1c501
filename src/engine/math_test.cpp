#include "engine/math.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Rotation, AnglesAndMatricesTurnTheSameWay) {
  const Vec3 angles{30, 200, 75};
  const Rotation turn = Rotation::euler(angles);
  const Vec3 back = turn.euler();
  EXPECT_NEAR(back.x, angles.x, 1e-3);
  EXPECT_NEAR(back.y, angles.y, 1e-3);
  EXPECT_NEAR(back.z, angles.z, 1e-3);
  const Vec3 ahead = Rotation::euler({90, 90, 90}) * Vec3(1, 0, 0);  // up, away, and to the right again
  EXPECT_NEAR((ahead - Vec3(1, 0, 0)).length(), 0, 1e-4);
  const Matrix pose = Matrix::pose({1, 2, 3}, turn, {2, 2, 0.5f});
  EXPECT_NEAR((pose.direction({1, 0, 0}) - turn * Vec3(2, 0, 0)).length(), 0, 1e-4);
  const Vec3 same = pose.inverse().point(pose.point({4, 5, 6}));
  EXPECT_NEAR((same - Vec3(4, 5, 6)).length(), 0, 1e-4);
}

}  // namespace
}  // namespace engine
