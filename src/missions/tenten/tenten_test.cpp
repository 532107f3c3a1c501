#include "missions/tenten/tenten.h"

#include "app/game_global.h"
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"
#include "missions/guide/test_guide.h"
#include "net/messages/matching.h"
#include "servers/match_events.h"
#include "text/string_manager.h"
#include "text/text_of.h"

namespace {

using Kind = Define::USER_GUIDE_POPUP;
using TenWins = EventGuide;

TEST_F(TenWins, TenWinsAreStampedStepByStepAndThenCelebratedOnce) {
  global().ownRecords().gameRecordInfo.continuous_master_win = 6;
  global().ownRecords().gameRecordInfo.lastWin = 1;
  tenTen().customEventInfo.value = {1, 1, 1, 1, 1, 1};
  tenTen().tentenRewardReceived = true;
  openAt(Kind::TENTEN);
  picture("tenten");
  EXPECT_EQ(textOf("info/num"), "4");
  EXPECT_TRUE(sees("06/eff_tenten_get"));
  EXPECT_FALSE(sees("04/eff_tenten_get"));
  EXPECT_FALSE(sees("08/stamp"));
  back();
  tenTen().customEventInfo.success = true;
  openAt(Kind::TENTEN);
  picture("tenten_won");
  EXPECT_TRUE(sees("reward/lblNick") && sees("eff_tenten_reward"));
  EXPECT_FALSE(sees("info/num"));
  back();
  openAt(Kind::TENTEN);
  EXPECT_TRUE(sees("reward/lblNick"));
  EXPECT_FALSE(sees("eff_tenten_reward"));
  ++tenTen().customEventInfo.eventEndTime;  // another one
  back();
  openAt(Kind::TENTEN);
  EXPECT_TRUE(sees("eff_tenten_reward"));
}

TEST_F(TenWins, NamesWhatItPays) {
  for (const CUSTOM_EVENT_REWARD& row : tables()._lstCustomEventReward) {
    const REWARD_ITEM_INFO& prize = row.rewardItem[0];
    if (prize.reward_ItemType < 1) continue;
    const std::string name = strings().GetItemTypeString(prize.reward_ItemType, prize.reward_iteminfoID);
    const std::string shown = text::of(row.nameStr);
    EXPECT_TRUE(prize.reward_iteminfo_value == 1 ? shown == name
                                                 : shown == strings().GetItemCountString(prize, false))
        << shown;
  }
}

TEST_F(TenWins, AWinOnTheEventsMapCounts) {
  for (int win = 0; win < 2; ++win) servers::countForEvents(player(), tables()._customEventInfo->mapID, true);
  player().send([&] {
    P_GC_USER_GAME_RECORD told;
    told.usergamerecord = player().record;
    return told;
  }());
  pass(0.5);
  openAt(Kind::TENTEN);
  picture("tenten_two_wins");
  EXPECT_EQ(textOf("info/num"), "8");
  EXPECT_TRUE(sees("02/stamp"));
}

}  // namespace
