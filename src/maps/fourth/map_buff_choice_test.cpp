/*
 * Plays scripted matches on a map with coins and taps the refresh button of the buff popup. One
 * test covers the price against the coins, the other the short time after a new offer in which
 * taps do nothing. The popup is started by hand, and the server's answers come from script lines.
 */
#include "maps/fourth/map_buff_choice.h"

#include "match/script/test_script.h"
#include "widgets/label.h"

namespace {

using MapBuffChoice = ScriptedMatch;

TEST_F(MapBuffChoice, IsRefreshedOnlyForEnoughCoins) {
  begin(
      "room seats=2 mapID=122\nGIVE_TURN toId=1 remainedCycle=20 diceNum=2\n"
      "REFRESH_MAP_4TH_BUFF playerID=1 _map4thCoin=3\nwait 2");
  // Empties the list of requests, so that the check below sees only what the tap sent.
  requests();
  // The price equals the 3 coins held, the least that is enough.
  main().start(ShowPopup_SelectMap4thBuff(main(), 1, {1}, 3));
  pass(0.6);
  picture("map_buff_offer");
  tap("box", "refresh");
  EXPECT_THAT(requests(), testing::ElementsAre(testing::HasSubstr("REFRESH_MAP_4TH_BUFF")));
  EXPECT_FALSE(shown("box", "refresh"));

  // Now 5 are asked and 0 are left, so the next tap may send nothing.
  play("REFRESH_MAP_4TH_BUFF playerID=1 _selectBuffIDList=1,0 _refreshCoin=5 _map4thCoin=0");
  EXPECT_EQ(shown("coinLabel")->get<widget::Label>()->text(), "5");
  pass(0.5);
  tap("box", "refresh");
  pass(0.3);
  EXPECT_THAT(requests(), testing::IsEmpty());
  EXPECT_TRUE(shown("INGAME_ALERT_TREASURE_ISLAND"));
  // Nobody taps any more: the popup has to go by itself.
  EXPECT_TRUE(passUntil([this] { return !shown("INGAME_POPUP_SELECT_MAP4THBUFF"); }));
}

// It costs more each time.
TEST_F(MapBuffChoice, AFurtherTapPaysForNoOtherOfferBeforeThisOneWasRead) {
  begin(
      "room seats=2 mapID=122\nGIVE_TURN toId=1 remainedCycle=20 diceNum=2\n"
      "REFRESH_MAP_4TH_BUFF playerID=1 _map4thCoin=9\nwait 2");
  main().start(ShowPopup_SelectMap4thBuff(main(), 1, {1}, 3));
  pass(0.6);
  tap("box", "refresh");
  pass(0.5);
  requests();
  send("REFRESH_MAP_4TH_BUFF playerID=1 _selectBuffIDList=2,0 _refreshCoin=5 _map4thCoin=6");
  ASSERT_TRUE(passUntil([this] { return shown("box", "refresh").alive(); }));
  // Only 0.1 of the 0.4 seconds without taps have passed; the 0.4 more below make 0.5.
  pass(0.1);
  tap("box", "refresh");
  EXPECT_THAT(requests(), testing::IsEmpty());
  pass(0.4);
  tap("box", "refresh");
  EXPECT_THAT(requests(), testing::ElementsAre(testing::HasSubstr("REFRESH_MAP_4TH_BUFF")));
}

}  // namespace
