#include "lobby/burning/burning.h"

#include <gtest/gtest.h>

#include "core/time_manager.h"

TEST(Burning, IsAnnouncedAnHourAhead) {
  lpBurning().LpBurningSchedule = {
      ._startTime1st = 10'000, ._endTime1st = 11'000, ._startTime2nd = 20'000, ._endTime2nd = 21'000};
  for (const auto& [time, state] :
       {std::pair{6399, 0}, {6400, 1}, {10'000, 2}, {11'000, 0}, {16'400, 1}, {20'999, 2}, {21'000, 0}}) {
    TimeManager::SetUTCStandard(time);
    EXPECT_EQ(util::LpBurningState(), state) << time;
  }
}
