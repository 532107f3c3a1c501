/*
 * Feeds scripted messages to the turn handlers and checks what they leave behind: counts of
 * doubles and waits, news of the prison, requests to the server and the speed of time. Most tests
 * play a script and then look at the result. Where the state in between matters, send() hands over
 * the messages and pass() lets a given number of seconds go by.
 */
#include "match/core/test_handlers.h"
#include "match/core/test_model.h"
#include "net/messages/match_talk.h"
#include "platform/sdk/auth.h"
#include "session/disconnect.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using TurnHandlers = Handlers;
using TurnMessages = MatchModel;

TEST_F(TurnHandlers, DoublesCountUntilTheTurnGoesOnOrACrossingIsReached) {
  open("block 4 type=6");
  const std::string aDouble = "THROW_DICE playerID=1 dice1=2 dice2=2\n";
  // Player 1 follows on player 1, so the second double adds to the first.
  play("GIVE_TURN playerID=1 toId=1\n" + aDouble + "GIVE_TURN playerID=1 toId=1\n" + aDouble);
  EXPECT_EQ(main().DiceDoubleCount, 2);
  walk(1, 4);
  EXPECT_EQ(main().DiceDoubleCount, -1);
  play(aDouble);
  EXPECT_EQ(main().DiceDoubleCount, 1);
  play("THROW_DICE playerID=1 dice1=2 dice2=2 dice3=2");
  EXPECT_EQ(main().DiceDoubleCount, -1) << "three of a kind are no double";
  // Brings the count back to 1, so that the change of hands below has something to clear.
  play(aDouble);
  play("GIVE_TURN playerID=1 toId=2");
  EXPECT_EQ(main().DiceDoubleCount, -1);
}

TEST_F(TurnHandlers, ThePrisonCountsTheTurnsThatAreSatOut) {
  open("seat 2 _prisonRemainedCount=1");
  std::vector<PrisonNews> news;
  player(2).msgOnPrison.listen(main(), [&](const Player&, PrisonNews one) { news.push_back(one); });
  const std::string turn = "GIVE_TURN playerID=1 toId=2\n";
  const auto tell = [](int32_t turns) {
    return "ON_PRISON playerID=2 remainedCount=" + std::to_string(turns) + "\n";
  };
  // The seat starts with a count of 1, so being told 1 again is staysIn and not lockedUp.
  play(tell(1) + turn + tell(0));
  // Two turns pass within this term of 2, which ends as hasSatItOut; the term of 3 below ends
  // after a single turn, hence letOutEarly.
  play(tell(2) + turn + tell(2) + turn + tell(0));
  play(tell(3) + turn + tell(0));
  using enum PrisonNews;
  EXPECT_THAT(news, ElementsAre(staysIn, hasSatItOut, lockedUp, staysIn, hasSatItOut, lockedUp, letOutEarly));
}

TEST_F(TurnHandlers, LentGoodsWaitOneTurnLessWhenTheirHoldersTurnComes) {
  open("", "seats=2 playType=" + std::to_string(Define::PLAY_TYPE::PLAY_TYPE_GUILD_RAID_INDIVIDUAL));
  GuildRaidSupportGoods& lent = player(2).SupportGoods();
  lent.goods.iteminfo_ID = 1;
  lent.curGoodsRemainTurnByImprint = 2;
  // Each pair is who gets the turn and what is then left. The giver is 3 - to, so the turn always
  // changes hands. Turns to player 1 take nothing off, those to player 2 take one, and the last
  // pair shows that the count stays at 0.
  for (const auto& [to, left] : {std::pair{1, 2}, {2, 1}, {1, 1}, {2, 0}, {1, 0}, {2, 0}}) {
    play("GIVE_TURN remainedCycle=9 playerID=" + std::to_string(3 - to) + " toId=" + std::to_string(to));
    EXPECT_EQ(lent.curGoodsRemainTurnByImprint, left);
  }
}

TEST_F(TurnHandlers, TheEndOfAutoPlayIsAskedForAgainUntilTheConnectionIsGivenUp) {
  open();
  play("GIVE_TURN toId=1 remainedCycle=20\nAUTO_PLAY playerID=1 on=1");
  main().OnAutoPlay(false);
  // Takes away the request made by OnAutoPlay(), so the next check sees only its repetition.
  requests();
  int givenUp = 0;
  main().at<AutoPlayStopIgnored>(main(), [&](const AutoPlayStopIgnored&) { ++givenUp; });
  // One cycle after the request, 20 - 19 = 1, it is merely repeated.
  play("GIVE_TURN playerID=1 toId=2 remainedCycle=19");
  EXPECT_THAT(requests(), ElementsAre(testing::AllOf(HasSubstr("AUTO_PLAY"), HasSubstr("gameCycle=19"))));
  send("GIVE_TURN playerID=2 toId=1 remainedCycle=18");
  // The gap is now 2. After 1.5 of the handler's two seconds the notice is out, but the connection
  // still stands.
  pass(1.5);
  EXPECT_EQ(givenUp, 1);
  EXPECT_THAT(requests(), IsEmpty());
  bool comesBack = false;
  Tessly::Auth::Login(Tessly::Auth::AuthType::GUEST, [](const Tessly::Result&) {});
  const auto listening = connection().reconnecting.listen([&] { comesBack = true; });
  // Together 2.2 seconds have passed, which is beyond the handler's wait.
  pass(0.7);
  EXPECT_TRUE(comesBack) << "nobody is left in a match without a connection";
}

TEST_F(TurnHandlers, AMatchThatEndedInTheBackgroundIsShownToItsResult) {
  open();
  play("GIVE_TURN toId=1 remainedCycle=20\nAUTO_PLAY playerID=1 on=1 byApplicationPause=1");
  main().OnAutoPlay(false);
  int givenUp = 0;
  main().at<AutoPlayStopIgnored>(main(), [&](const AutoPlayStopIgnored&) { ++givenUp; });
  // The gap of 20 - 18 = 2 would be enough to give up the connection, if the match were not over.
  play("GIVE_TURN playerID=1 toId=2 remainedCycle=18\nGAME_END roomInitPlaySuccess=1");
  EXPECT_EQ(givenUp, 0);
}

TEST_F(TurnHandlers, WhatWasMissedInTheBackgroundRunsFasterUntilTheNewestTurn) {
  open();
  play("AUTO_PLAY playerID=1 on=1 byApplicationPause=1");
  // All three arrive together, so cycle 8 is already known as the newest when the turn of cycle 9
  // is handled, and that one does not end the hurry. The delay between them leaves time to look at
  // the speed.
  send("GIVE_TURN toId=2 remainedCycle=9\nDELAY_TIME time=5\nGIVE_TURN playerID=2 toId=1 remainedCycle=8");
  pass(0.3);
  EXPECT_EQ(world.time.scale, 5);
  settle();
  EXPECT_EQ(world.time.scale, 1);
}

TEST_F(TurnHandlers, TheEndOfAMatchIsShownAtItsOwnPace) {
  open();
  play("AUTO_PLAY playerID=1 on=1 byApplicationPause=1");
  EXPECT_EQ(world.time.scale, 5);
  // No turn comes here that could end the hurry, so the end of the match has to do it.
  play("GAME_END roomInitPlaySuccess=1");
  EXPECT_EQ(world.time.scale, 1);
}

TEST_F(TurnHandlers, WhoWatchesFinishesNoTurn) {
  open("", "me=watcher");
  play("TURN_END playerID=1");
  EXPECT_THAT(requests(), IsEmpty());
}

TEST_F(TurnMessages, SharedStatusesCarryNumbersUnlessTheyCannotBeRead) {
  const auto& values = player(1).PlayInfo()._itemAdditionalValue;
  // The values carry over from row to row, so a status must leave the other field alone. The first
  // number needs more than 32 bits, and the last status has no digits and changes nothing.
  for (const auto& [status, crystals, button] : {std::tuple{"ENERGY_CRYSTALS_5000000000", 5'000'000'000, 0},
                                                 {"GT_BIG_RED_BUTTON_7", 5'000'000'000, 7},
                                                 {"GT_BIG_RED_BUTTON_7x", 5'000'000'000, 7},
                                                 {"ENERGY_CRYSTALS_", 5'000'000'000, 7}}) {
    P_GC_SHARED_STATUS message;
    message.status = status;
    receive(message);
    playAll();
    EXPECT_EQ(values._gt_energy_crystals_value, crystals) << status;
    EXPECT_EQ(values._gt_big_red_button_value, button) << status;
  }
}

}  // namespace
