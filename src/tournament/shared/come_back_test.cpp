// A player whose game restarts during a contest's match.
#include "app/game_global.h"
#include "app/tournament_state.h"
#include "match/entry/match_making.h"
#include "net/messages/login.h"
#include "net/messages/matching.h"
#include "net/messages/tournament.h"
#include "servers/match/hosted_match.h"
#include "servers/tournament.h"
#include "servers/tournament_league.h"
#include "testing/playing.h"
#include "testing/whole_start.h"
#include "tournament/shared/test_result.h"

namespace {

using servers::Cup;
using servers::League;

struct BackInAMatch : Playing {
  BackInAMatch() { startsAsAWhole = true; }
  void enterMatch(int32_t room) {
    waitFor("Your tournament match begins!");
    tap("btn_ok");
    waitUntil([&] { return scene() == room; });
    tap("Match_Start_Button");
    waitUntil([this] { return canTap("btn_roll"); }, 90);
  }
  void restartAndWin(servers::Player& rival) {
    restart();
    waitUntil([this] { return canTap("Play"); }, 30);
    tap("Play");
    waitUntil([this] { return !servers().heard<P_CG_CONTINUE_INGAME>().empty(); }, 40);
    waitUntil([this] { return scene() == SCENE_GAME; }, 40);
    pass(5);
    picture("contest_back_in_match");
    servers::HostedMatch::of(player())->leave(rival);
    confirmResult(*this);
  }
};

TEST_F(BackInAMatch, OfTheCupGoesOnInItsRoom) {
  downloadAndPlay(*this);
  reachTheLobby(*this);
  Cup& cup = servers().state<Cup>();
  cup.apply(player());
  cup.moveOn(cup.info.timestampForStageBegin[3] + 20 - servers().clock.now());
  pass(1);
  enterMatch(SCENE_TOURNAMENT_ROOM);
  restartAndWin(*cup.rivalOf(player()));
  EXPECT_EQ(scene(), SCENE_TOURNAMENT_ROOM);
  pass(3);
  picture("contest_back_cup_room");
  EXPECT_TRUE(sees("User1/pivot/WinnerObj/Win_Img"));
}

TEST_F(BackInAMatch, OfTheLeagueGoesOnInItsRoom) {
  servers::ContestTurn::give(servers(), servers::Contest::league);
  downloadAndPlay(*this);
  reachTheLobby(*this);
  League& league = servers().state<League>();
  league.apply(player());
  league.moveOn(league.times.stageBegin[2] + 20 - servers().clock.now());
  pass(1);
  enterMatch(SCENE_LEAGUE_TOURNAMENT_ROOM);
  restartAndWin(*league.rivalOf(player()));
  EXPECT_EQ(scene(), SCENE_LEAGUE_TOURNAMENT_ROOM);
  pass(3);
  picture("contest_back_league_room");
}

struct MissedEnd : Playing, testing::WithParamInterface<bool> {};

TEST_P(MissedEnd, OfAContestsMatchIsTold) {
  const bool isWon = GetParam();
  Cup& cup = servers().state<Cup>();
  cup.apply(player());
  cup.moveOn(cup.info.timestampForStageBegin[3] + 20 - servers().clock.now());
  waitFor("Your tournament match begins!");
  tap("btn_ok");
  tap("Match_Start_Button");
  waitUntil([this] { return canTap("btn_roll"); }, 90);
  servers::HostedMatch::of(player())->GiveUp(isWon ? cup.rivalOf(player())->id : player().id);
  pass(0.3);
  restart();
  waitFor(isWon ? "You win!" : "Your opponent wins.");
  tap("btn_ok");
  pass(3);
  EXPECT_EQ(popups(), 0) << "it is told once";
}
INSTANTIATE_TEST_SUITE_P(Both, MissedEnd, testing::Bool());

TEST_F(BackInAMatch, WhileAStageBeginsLosesNoSecondConnection) {
  downloadAndPlay(*this);
  reachTheLobby(*this);
  askForPracticeMatch();
  waitUntil([this] { return canTap("btn_roll"); }, 60);
  Cup& cup = servers().state<Cup>();
  cup.moveOn(cup.info.timestampForStageBegin[3] - 2 - servers().clock.now());
  pass(1);
  servers().delay<P_CG_LOGIN>(3);
  servers().cut();
  waitFor(connectionLost);
  tap("OK");
  const auto asked = [this] { return servers().heard<P_CG_TOURNAMENT_MATCHTABLE_INFO>().size(); };
  const size_t before = asked();
  waitUntil([&] { return asked() > before; }, 20);
  EXPECT_FALSE(shows(connectionLost));
}

}  // namespace
