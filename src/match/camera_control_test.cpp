/*
 * Runs the camera control on a camera in a small world, in frames of 0.1 seconds. The tests cover
 * the size on several screens, a window that changes, the way to a piece and back, and the start
 * of a trace on a wide screen.
 */
#include "match/camera_control.h"

#include <gtest/gtest.h>

#include "data/records/rows_map.h"
#include "engine/world.h"

namespace {

using engine::Object;

struct CameraControlTest : testing::Test {
  engine::World world;
  engine::Camera& eye = Object::create("Main Camera").add<engine::Camera>();
  camera_control& control = Object::create("MainMessage").add<camera_control>();

  CameraControlTest() {
    engine::Screen::resize(1280, 720);
    eye.object().setPosition({0, 0, -500});
  }
  void pass(int frames) {
    while (frames-- > 0) world.frame(0.1);
  }
};

TEST_F(CameraControlTest, ShowsTheWholeBoardOnEveryScreen) {
  struct Case {
    int width, height, option;
    float size;
  };
  // 6.4 * 720 / 1280 = 3.6, and 6.4 * 768 / 1024 = 4.8, times 1.3 for the widest map 6.24. By its
  // own ratio 2400 by 1080 would get 2.88, but the size stops at that of the layout.
  for (const auto& [width, height, option, size] :
       std::initializer_list<Case>{{1280, 720, camera_control::usual, 3.6f},
                                   {2400, 1080, camera_control::usual, 3.6f},
                                   {1024, 768, camera_control::usual, 4.8f},
                                   {1024, 768, camera_control::widest, 6.24f}}) {
    engine::Screen::resize(width, height);
    control.Init();
    MAP_LOGIC_INFO map;
    map.cameraSizeOption = option;
    control.SetCameraSize(map);
    EXPECT_NEAR(eye.size, size, 1e-4f) << width << 'x' << height << ' ' << option;
  }
}

TEST_F(CameraControlTest, KeepsTheWholeBoardWhenTheWindowChanges) {
  control.Init();
  engine::Screen::resize(1024, 768);
  pass(1);
  EXPECT_NEAR(eye.size, 4.8f, 1e-4f);
  EXPECT_EQ(eye.object().position(), (engine::Vec3{0, 0, -500}));
}

TEST_F(CameraControlTest, FollowsAPieceToTheEdgeOfTheBoardAndGoesBack) {
  control.Init();
  Object& piece = Object::create("piece");
  piece.setPosition({6, 0.5f, 3});
  control._targetObj = piece;
  control._targetSize = 2.7f;
  control._traceTarget = true;
  // The size falls by 0.7 * 3.6 * 0.1 = 0.252 a frame, so the way from 3.6 to 2.7 takes four
  // frames.
  pass(10);
  EXPECT_FLOAT_EQ(eye.size, 2.7f);
  EXPECT_NEAR(eye.object().position().x, 6.4f - 4.8f, 1e-4f);
  EXPECT_EQ(eye.object().position().z, -500);

  control._traceTarget = false;
  const auto back = control.start(control.ZoomOut(0.3f));
  pass(1);
  EXPECT_GT(eye.size, 2.7f);
  EXPECT_LT(eye.size, 3.6f);
  pass(4);
  EXPECT_TRUE(back.done());
  EXPECT_EQ(eye.object().position(), (engine::Vec3{0, 0, -500}));
  EXPECT_FLOAT_EQ(eye.size, 3.6f);
}

TEST_F(CameraControlTest, SetsOffWithoutALeapSidewaysWhereTheViewIsWiderThanTheBoard) {
  engine::Screen::resize(1600, 720);
  control.Init();
  Object& piece = Object::create("piece");
  piece.setPosition({-1.8f, 0, 0});
  control._targetObj = piece;
  control._targetSize = 2.5f;
  control._traceTarget = true;
  // After one frame the size is about 3.35 and half the view 7.4 wide, more than the board's 6.4,
  // so there is no room to move yet.
  pass(1);
  EXPECT_EQ(eye.object().position().x, 0);
  pass(10);
  // Half the view is now 5.56 wide, so the camera stops at -0.84, short of the piece at -1.8.
  EXPECT_NEAR(eye.object().position().x, 2.5f * 1600 / 720 - 6.4f, 1e-4f) << "at the edge of the board";
}

}  // namespace
