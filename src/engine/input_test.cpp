/*
 * Checks how reports become touches over several frames. The touches are compared as one short
 * text, so a missing, additional or misplaced touch shows as well.
 */
#include "engine/input.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

std::string seen(const Input& input) {
  std::string text;
  // The letters follow the order of TouchPhase: touch 0 that began at x 5 reads "0b5 ".
  for (const Touch& touch : input.touches())
    text +=
        std::to_string(touch.id) + "bmsec"[int(touch.phase)] + std::to_string(int(touch.position.x)) + ' ';
  return text;
}

TEST(Input, ATapBetweenTwoFramesLastsForTwo) {
  Input input;
  input.touch(0, {5, 5}, TouchPhase::began);
  input.touch(0, {8, 5}, TouchPhase::moved);
  input.touch(0, {9, 5}, TouchPhase::ended);
  input.touch(0, {20, 5}, TouchPhase::began);
  EXPECT_EQ(seen(input), "0b5 ");
  input.endFrame();
  // The move to 8 and the end at 9 share a frame; the new touch with the same id needs the next.
  EXPECT_EQ(seen(input), "0e9 ");
  input.endFrame();
  EXPECT_EQ(seen(input), "0b20 ");
  input.endFrame();
  EXPECT_EQ(seen(input), "0s20 ");
}

TEST(Input, MouseButtonsAreTouches) {
  Input input;
  input.movePointer({3, 4});
  EXPECT_EQ(seen(input), "");
  input.button(0, true);
  input.endFrame();
  input.movePointer({7, 4});
  input.movePointer({10, 4});
  EXPECT_EQ(seen(input), "-1m10 ");
  // Both moves add up: from 3 to 7 and on to 10 makes 7.
  EXPECT_EQ(input.touches()[0].delta, Vec2(7, 0));
  input.endFrame();
  input.cancelTouches();
  EXPECT_EQ(seen(input), "-1c10 ");
  EXPECT_FALSE(input.pointerDown(0));
  // The cancelling has already let go of the button, so this adds no touch.
  input.button(0, false);
  input.endFrame();
  EXPECT_EQ(seen(input), "");
  EXPECT_FALSE(input.pointerDown(0));
  input.button(1, true);
  input.button(2, true);
  EXPECT_EQ(seen(input), "-2b10 -3b10 ");
}

TEST(Input, OnlyTheFirstTouchCountsInSingleTouchMode) {
  Input input;
  input.setMultiTouch(false);
  input.touch(3, {1, 0}, TouchPhase::began);
  input.touch(4, {2, 0}, TouchPhase::began);
  input.endFrame();
  // Touch 4 was ignored when it began, so its move finds nothing to change.
  input.touch(4, {5, 0}, TouchPhase::moved);
  EXPECT_EQ(seen(input), "3s1 ");
}

}  // namespace
}  // namespace engine
