/*
 * Drives a Timer with hand-made frames and checks the texts that its callback gets.
 */
#include "ui/timer.h"

#include <gmock/gmock.h>

#include "core/time_manager.h"
#include "text/string_manager.h"
#include "text/test_texts.h"
#include "widgets/test_screen.h"

namespace {

struct TimerTest : testing::Test, widget::TestScreen {};

TEST_F(TimerTest, CountsDownAndStaysAtZero) {
  const TestTexts texts;
  std::vector<std::string> shown;
  const auto show = [&](const std::string& text) { shown.push_back(text); };
  Timer& timer = anchor.add<Timer>();
  timer.SetTimer(100, show);
  timer.SetTimer(2, show);
  // Twelve frames are 3 s, so the second countdown tells at 0, 1, 2 and 3 s. The last call passes
  // -1, which still reads 00:00:00.
  for (int i = 0; i < 12; ++i) world.frame(0.25);
  EXPECT_THAT(shown, testing::ElementsAre("00:01:40", "00:00:02", "00:00:01", "00:00:00", "00:00:00"));
}

TEST_F(TimerTest, KeepsToTheServersClock) {
  std::string shown;
  const auto text = [](int seconds) { return strings().TimeToStr(seconds, true); };
  anchor.add<Timer>().SetTimer(1000, [&](const std::string& left) { shown = left; });
  world.time.scale = 5;
  for (int i = 0; i < 335; ++i) world.frame(0.3);
  EXPECT_EQ(shown, text(900));
  // 1000 - 701 gives 299: 101.1 s of frames and the 600 s added here.
  TimeManager::AddTestAddTime(600);
  world.frame(0.6);
  EXPECT_EQ(shown, text(299));
}

}  // namespace
