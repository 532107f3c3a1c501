#include "rules/content_rules.h"

#include <gmock/gmock.h>

#include "app/game_global.h"
#include "core/time_manager.h"

TEST(ContentRules, TrialsAreOverAtTheirEnd) {
  TimeManager::SetUTCStandard(1000);
  Define::TRIAL_SCHEDULE& trials = global().ownRecords().TrialScheduleInfo;
  for (const auto& [start, end, isOpen] :
       {std::tuple{900, 1100, true}, {1000, 1001, true}, {900, 1000, false}, {1001, 1100, false}}) {
    trials.startTime = start;
    trials.endTime = end;
    EXPECT_EQ(util::CanTrialMode(), isOpen) << start << ' ' << end;
  }
}
