#include "rules/content_rules.h"

#include <gmock/gmock.h>

#include "app/game_global.h"
#include "app/schedules.h"
#include "app/web_data_manager.h"
#include "core/time_manager.h"

TEST(ContentRules, SchedulesIncludeTheirEndsButForTrials) {
  TimeManager::SetUTCStandard(1000);
  constexpr int32_t other = 7;
  struct Case {
    int64_t start, end;
    bool open, trial;
  };
  for (const auto& [start, end, open, trial] :
       {Case{900, 1100, true, true}, Case{1000, 1000, true, false}, Case{900, 1000, true, false},
        Case{1001, 1100, false, false}, Case{900, 999, false, false}}) {
    SCOPED_TRACE(std::to_string(start) + ' ' + std::to_string(end));
    global().ownRecords().TrialScheduleInfo.startTime = start;
    global().ownRecords().TrialScheduleInfo.endTime = end;
    schedules().AddOrUpdateSchedule(other, {.startTime = start, .endTime = end});
    EXPECT_EQ(util::CanContent(other), open);
    EXPECT_EQ(util::CanTrialMode(), trial);
  }
}
