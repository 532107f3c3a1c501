#include "modes/world_run/shared/world_run_manager.h"

#include "app/game_global.h"
#include "app/schedules.h"
#include "core/time_manager.h"
#include "data/records/rows_item.h"
#include "data/tables/test_tables.h"

namespace {

using EState = WorldRunManager::EState;

struct WorldRunState : TablesTest {
  static constexpr int64_t now = 1'000'000;
  USER_WORLD_RUN_INFO_RX& run = worldRun().userWorldRunInfo;

  WorldRunState() {
    TimeManager::SetUTCStandard(now);
    for (int row = 0; row < GLOBAL_DATA::WORLD_RUN_MAX_AUTO_POWER_COUNT; ++row)
      tables.put("globaldata", "value", {"0"});
    tables.put("globaldata", "value", {"5", "3600", "1"});
    tables.put("worldrun_rank_reward", "rankMax", {"1", "3"});
  }
};

TEST_F(WorldRunState, PowerGrowsByWholeStepsUpToItsCap) {
  constexpr int64_t full = USER_WORLD_RUN_INFO_RX::powerIsFull;
  struct Case {
    int32_t power;
    int64_t from;
    int32_t powerAfter;
    int64_t fromAfter;
  };
  for (const Case& c : {Case{2, now - 10'000, 4, now - 2'800},
                        {4, now - 3 * 3600, 5, full},
                        {2, now - 3599, 2, now - 3599},
                        {7, 0, 7, 0},
                        {0, 0, 5, full},
                        {1, now + 500, 1, now + 500}}) {
    run.powerCount = c.power;
    run.powerChargeTime = c.from;
    run.RefreshPowerCount();
    EXPECT_EQ(run.powerCount, c.powerAfter) << c.power << ' ' << c.from;
    EXPECT_EQ(run.powerChargeTime, c.fromAfter) << c.power << ' ' << c.from;
  }
}

TEST_F(WorldRunState, TheSeasonsPhases) {
  const USER_WORLD_RUN_SCHEDULE_INFO_RX& season = worldRun().userWorldRunScheduleInfo;
  EXPECT_TRUE(season.eCurrentState() == EState::End);
  EXPECT_EQ(season.GetRemainTime(EState::Game), -1);
  WORLD_RUN_SCHEDULE& times = schedules().worldRunSchedule;
  times.season = 1;
  times.runStartTime = 100;
  times.runEndTime = 200;
  times.coolStartTime = 210;
  times.coolEndTime = 300;
  times.rewardStartTime = 300;
  times.rewardEndTime = 400;
  run.powerCount = 1;
  run.stage = 2;
  struct Case {
    int64_t time;
    EState state;
    bool isShown, hasDot;
  };
  for (const Case& c : {Case{99, EState::End, false, false},
                        {100, EState::Game, true, true},
                        {200, EState::Game, true, false},
                        {205, EState::End, true, false},
                        {250, EState::Cool, true, false},
                        {301, EState::Reward, true, true},
                        {400, EState::Reward, false, false},
                        {401, EState::End, false, false}}) {
    TimeManager::SetUTCStandard(c.time);
    EXPECT_TRUE(season.eCurrentState() == c.state) << c.time;
    EXPECT_EQ(season.CanShowWorldRun(), c.isShown) << c.time;
    EXPECT_EQ(season.EnableRedDot(), c.hasDot) << c.time;
  }
}

TEST_F(WorldRunState, TheStageThatARankNeeds) {
  global().ownRecords().account_Seq = 7;
  USER_WORLD_RUN_RANK_INFO_RX& ranking = worldRun().userWorldRunRankInfo;
  SeasonRankInfo told;
  for (const int64_t user : {1, 7, 3}) {
    UserInfo& one = told.lstUserInfo.emplace_back();
    one._userkey64 = user;
    one.score = 20 - user;
  }
  ranking.Initialize(told);
  EXPECT_EQ(ranking.MyRank(), 2);
  EXPECT_EQ(ranking.GetRank(3), 3);
  EXPECT_EQ(ranking.GetStage(9), -1);
  EXPECT_EQ(ranking.GetCanRankRewardStage(), 18);
  told.lstUserInfo.pop_back();
  ranking.Initialize(told);
  EXPECT_EQ(ranking.GetCanRankRewardStage(), 1);
  worldRun().Initialize_Rank(4);  // beyond the last that is paid
  EXPECT_EQ(ranking.MyRank(), 0);
}

}  // namespace
