#include "app/schedules.h"

#include "net/game/wire.h"
#include "net/messages/final_tournament.h"
#include "net/messages/lobby.h"
#include "net/messages/world_run.h"
#include "rules/event_times.h"
#include "society/rankings/odd_season.h"
#include "testing/playing.h"

namespace {

struct AskedSchedules : Playing {};

TEST_F(AskedSchedules, ABatchOfSchedulesIsToldOnceAfterItsLastAnswer) {
  pass(1);
  int told = 0;
  const auto listening = schedules().OnScheduleRx.listen([&told] { ++told; });
  const size_t askedBefore = servers().heard<P_CG_SCHEDULE_INFO>().size();
  schedules().ResetScheduleData();
  servers().delay<P_CG_REFRESH_WORLD_RUN_SCHEDULE>(2);
  util::Send_Schedule();
  pass(1);
  EXPECT_EQ(told, 0);
  pass(2);
  EXPECT_EQ(told, 1);
  EXPECT_TRUE(util::IsOpenOddRankingPopupTime());

  servers().restore();
  util::Send_Schedule();
  pass(1);
  EXPECT_EQ(told, 2);
  // Schedules that are held aren't asked for again.
  EXPECT_EQ(servers().heard<P_CG_SCHEDULE_INFO>().size(), askedBefore + 1);

  servers().delay<P_CG_REFRESH_WORLD_RUN_SCHEDULE>(servers::Servers::forever);
  util::Send_Schedule();
  pass(1);
  servers().restore();
  util::Send_Schedule();
  pass(1);
  EXPECT_EQ(told, 3) << "the second answer stands for the lost one, too";
}

TEST_F(AskedSchedules, ACancelledFinalHasThemAskedForAgain) {
  pass(1);
  const size_t askedBefore = servers().heard<P_CG_SCHEDULE_INFO>().size();
  player().send(P_GC_FINAL_TOURNAMENT_CANCEL());
  waitFor("@final_tour_stop_alert_desc");
  pass(1);
  EXPECT_EQ(servers().heard<P_CG_SCHEDULE_INFO>().size(), askedBefore + 1);
}

TEST_F(AskedSchedules, TheLaddersRunAndAreNotDoubledByASecondAnswer) {
  for (int entry = 0; entry < 2; ++entry) {
    NetworkProcess::Send_CG_REFRESH_LADDER_RANK_SCHEDULE();
    pass(0.5);
  }
  ASSERT_TRUE(schedules().GetCurrentScheduleInfo());
  EXPECT_EQ(schedules().GetLastRoundGeniusScheduleInfo()->endTime,
            schedules()._nextGeniusSchedule[0].startTime);
  EXPECT_EQ(schedules()._currentBestDamageSchedule.size(), 7u);
  EXPECT_EQ(schedules().GetCurrentSeasonBestDamageTime().end,
            schedules().GetNextSeasonBestDamageTime().start);
  EXPECT_FALSE(util::IsNeedLadderRankRewardRequest());
}

}  // namespace
