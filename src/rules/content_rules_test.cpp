#include "rules/content_rules.h"

#include <gmock/gmock.h>

#include "app/game_global.h"
#include "app/web_data_manager.h"
#include "core/time_manager.h"

TEST(ContentRules, SchedulesIncludeTheirEndsButForTrials) {
  TimeManager::SetUTCStandard(1000);
  struct Case {
    int64_t start, end;
    bool open, trial;
  };
  for (const auto& [start, end, open, trial] :
       {Case{900, 1100, true, true}, Case{1000, 1000, true, false}, Case{900, 1000, true, false},
        Case{1001, 1100, false, false}, Case{900, 999, false, false}}) {
    SCOPED_TRACE(std::to_string(start) + ' ' + std::to_string(end));
    global().ownRecords().MatchingCardSchedule.startTime = global().ownRecords().TrialScheduleInfo.startTime =
        start;
    global().ownRecords().MatchingCardSchedule.endTime = global().ownRecords().TrialScheduleInfo.endTime =
        end;
    global().ownRecords().SteppingStoneSchedule._startTime = start;
    global().ownRecords().SteppingStoneSchedule._endTime = end;
    EXPECT_EQ(util::CanMatchingCard(), open);
    EXPECT_EQ(util::CanSteppingStone(), open);
    EXPECT_EQ(util::CanTrialMode(), trial);
  }
}

TEST(ContentRules, TheSteppingStoneIsMarkedUntilItsLastStep) {
  global().ownRecords().UserSteppingStoneInfo._remainCount = 3;
  EXPECT_TRUE(util::IsNewSteppingStone());
  global().ownRecords().UserSteppingStoneInfo._curStep = 13;
  EXPECT_FALSE(util::IsNewSteppingStone());
}

TEST(ContentRules, AGuideWithoutAnEndOpensAllButUpDown) {
  constexpr int64_t today = 20'000 * TimeManager::DAY_SEC;
  TimeManager::SetUTCStandard(today);
  auto& guides = WebDataManager::instance()._lstUserGuidePopup;
  EXPECT_FALSE(util::CanRPS());
  guides.emplace_back().naviType = Define::USER_GUIDE_POPUP::ROCK_PAPER_SCISSORS;
  guides.emplace_back().naviType = Define::USER_GUIDE_POPUP::UPDOWN;
  EXPECT_TRUE(util::CanRPS() && !util::CanUpDown() && !util::CanGpGacha());
  guides.emplace_back().naviType = Define::USER_GUIDE_POPUP::GP_GACHA;
  EXPECT_TRUE(util::CanGpGacha());
  guides[0].endDate = today, guides[1].endDate = today + 1;
  EXPECT_TRUE(!util::CanRPS() && util::CanUpDown());
}
