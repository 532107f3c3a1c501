/*
 * Checks the order of both winner lists, the search for rewards not yet taken, and the popup flag
 * over several updates. Each test builds its own JACKPOT_DATA, so the shared game state stays
 * untouched.
 */
#include "data/records/jackpot_data.h"

#include <gtest/gtest.h>

namespace {

TEST(JackpotData, OrdersItsWinnersAndKnowsWhatIsUnclaimed) {
  std::vector<JACKPOT_HISTORY_SEASON> season(3);
  season[0].rank = 2;
  season[1].rank = season[2].rank = 1;
  season[1].createtime = 20;
  season[2].createtime = 10;
  std::vector<JACKPOT_HISTORY_WINNERS> history(2);
  history[0].season = 4;
  history[0].jackpotValue = 100;
  history[0].isReward = false;
  history[1].season = 5;
  // isReward keeps its default of true here, so only season 4 has a reward waiting.
  history[1].jackpotValue = 900;

  JACKPOT_DATA data;
  EXPECT_FALSE(data.IsExistHistoryReward());
  data.UpdateWinners(season, history);
  EXPECT_EQ(data.SeasonWinners()[0].createtime, 10);
  EXPECT_EQ(data.SeasonWinners()[2].rank, 2);
  EXPECT_EQ(data.HistoryWinners()[0].season, 5);

  data.UpdateHistoryReward(7);
  EXPECT_TRUE(data.IsExistHistoryReward());
  data.UpdateHistoryReward(4);
  EXPECT_FALSE(data.IsExistHistoryReward());
}

TEST(JackpotData, AnnouncesAWinnerToPlayersOnTheNormalStamp) {
  JACKPOT_DATA data;
  USER_JACKPOT_INFO info;
  info._season = info._showPopup = 1;
  data.UpdateUserJackpotInfo(info, false);
  EXPECT_FALSE(data.IsShowWinnerPopup);
  data.UpdateUserJackpotInfo(info, true);
  // An empty info must not take back an announcement that was already raised.
  data.UpdateUserJackpotInfo({}, true);
  EXPECT_TRUE(data.IsShowWinnerPopup);
  data.Clear();
  EXPECT_FALSE(data.IsShowWinnerPopup || data.IsEnable());
}

}  // namespace
