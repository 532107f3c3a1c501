#include "app/game_global.h"
#include "app/lobby_state.h"
#include "app/schedules.h"
#include "missions/guide/test_guide.h"

namespace {

using Kind = Define::USER_GUIDE_POPUP;
using TenWins = EventGuide;

TEST_F(TenWins, TenWinsAreStampedStepByStepAndThenCelebratedOnce) {
  global().gameRecordInfo.continuous_master_win = 6;
  global().gameRecordInfo.lastWin = 1;
  schedules().customEventInfo.value = {1, 1, 1, 1, 1, 1};
  lobbyState().tentenRewardReceived = true;
  openAt(Kind::TENTEN), picture("tenten");
  EXPECT_EQ(textOf("info/num"), "4");
  EXPECT_TRUE(sees("06/eff_tenten_get"));
  EXPECT_FALSE(sees("04/eff_tenten_get"));
  EXPECT_FALSE(sees("08/stamp"));
  back();
  schedules().customEventInfo.success = true;
  openAt(Kind::TENTEN), picture("tenten_won");
  EXPECT_TRUE(sees("reward/lblNick") && sees("eff_tenten_reward"));
  EXPECT_FALSE(sees("info/num"));
  back(), openAt(Kind::TENTEN);
  EXPECT_TRUE(sees("reward/lblNick"));
  EXPECT_FALSE(sees("eff_tenten_reward"));
}

}  // namespace
