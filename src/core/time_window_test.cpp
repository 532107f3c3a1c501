/*
 * Draws each window as a text with one sign for each second from 0 to 4, `x` where it is open, to
 * show which bounds belong to it.
 */
#include "core/time_window.h"

#include <gtest/gtest.h>

namespace {

TEST(TimeWindows, SayWhichEndsBelongToThem) {
  const auto open = [](TimeWindow window, TimeWindow::Bounds bounds) {
    std::string seconds;
    for (int now = 0; now < 5; ++now) seconds += window.isOpen(bounds, now) ? 'x' : '.';
    return seconds;
  };
  EXPECT_EQ(open({1, 3}, TimeWindow::withEnd), ".xxx.");
  EXPECT_EQ(open({1, 3}, TimeWindow::withoutEnd), ".xx..");
  EXPECT_EQ(open({1, 3}, TimeWindow::withoutStartAndEnd), "..x..");
  // An end before the start never opens; openEnded reads the same -1 as no end.
  EXPECT_EQ(open({1, -1}, TimeWindow::withoutEnd), ".....");
  EXPECT_EQ(open(TimeWindow{1, -1}.openEnded(), TimeWindow::withoutEnd), ".xxxx");
}

}  // namespace
