// The final tournament, as its two players and as the others see it.
#include "app/game_global.h"
#include "app/tournament_state.h"
#include "net/messages/matching.h"
#include "servers/match/hosted_match.h"
#include "servers/tournament_final.h"
#include "servers/tournament_loadout.h"
#include "testing/playing.h"

namespace {

using servers::Finals;

struct TheFinal : Playing {
  TheFinal() { startsByItself = false; }
  Finals& finals() { return servers().state<Finals>(); }

  // The player logs in so many seconds after the first game's begin.
  void logIn(int64_t seconds, bool plays) {
    servers::ContestTurn::give(servers(), servers::Contest::finals);
    finals().finalists = {&servers().person(70), plays ? &player() : &servers().person(71)};
    moveTo(finals().times.timestampForStageBegin[0] + seconds);
    if (!plays) finals().finalists[1] = &servers().person(71);
    start(), pass(1);
  }
  void moveTo(int64_t time) { finals().moveOn(time - servers().clock.now()); }
  void openFromLobby() { tap("Anchor/finaltournament/FINAL_TOURNAMENT_LOBBY_BUTTON/Root"); }
};

TEST_F(TheFinal, HasItsPlayersPrepareTheirLoadouts) {
  logIn(-200, true);
  waitFor("You have a place in the tournament");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_READY; });
  pass(1), picture("final_loadouts_asked");
  back(), back();
  waitFor("You have a place in the tournament");
  tap("btn_ok"), pass(1);
  for (int game = 0; game < 3; ++game) tap("btn_auto"), pass(0.5), game < 2 ? tap("btn_next") : void();
  tap("btn_ok"), pass(1);
  for (const USER_TOURNAMENT_EQUIP_INFO& one : player().state<servers::TournamentLoadouts>().finals)
    EXPECT_TRUE(servers::isComplete(one));
  picture("final_ready");
  tap("btn_infomation"), pass(0.5), picture("final_calendar"), tap("btn_close");
  tap("btn_reward"), pass(0.5), picture("final_rewards");
  EXPECT_TRUE(shows("All games won"));
  tap("btn_left"), tap("btn_left"), tap("btn_left");
  EXPECT_TRUE(shows("No game won"));
  EXPECT_FALSE(canTap("btn_left"));
  tap("btn_close");
  tap("btn_rule"), pass(0.5), picture("final_rules"), tap("btn_close");
  back(), pass(1), picture("final_lobby");
}

TEST_F(TheFinal, CallsToAGameAndCountsIt) {
  logIn(20, true);
  waitFor("Your tournament match begins!\nGo to the waiting room?");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; });
  pass(2), picture("final_room");
  tap("Match_Start_Button");
  back();
  EXPECT_EQ(scene(), SCENE_FINAL_TOURNAMENT_ROOM);
  picture("final_searching");
  waitUntil([this] { return scene() == SCENE_GAME; }, 20);
  pass(5);
  servers::HostedMatch::of(player())->leave(*finals().finalists[0], false);
  waitUntil([this] { return finals().winners[0] == 2; });
  for (int seconds = 0; seconds < 60 && scene() == SCENE_GAME; ++seconds) {
    if (canTap("btn_ok")) tap("btn_ok");
    pass(1);
  }
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

TEST_F(TheFinal, LetsWhoWasRefusedSearchAgain) {
  logIn(20, true), tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; });
  servers().refuse<P_CG_AUTO_MATCH>(PACKET_ERROR_CODE::ERROR_AUTO_MATCH);
  tap("Match_Start_Button"), pass(1);
  if (canTap("btn_ok")) tap("btn_ok");
  EXPECT_TRUE(shows("Ready!"));
  servers().restore();
  tap("Match_Start_Button");
  waitUntil([this] { return scene() == SCENE_GAME; }, 20);
}

TEST_F(TheFinal, KeepsTheCharactersSecretUntilItBegins) {
  servers::ContestTurn::give(servers(), servers::Contest::finals);
  finals().finalists = {&servers().signIn("one"), &servers().signIn("two")};
  start();
  waitFor("Final soon");
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_MATCH; });
  pass(1), picture("final_registration");
  EXPECT_TRUE(sees("user1/silhouette"));
  EXPECT_FALSE(canTap("btn_observer"));
}

TEST_F(TheFinal, IsWatchedByTheOthers) {
  logIn(-30, false);
  picture("final_lobby_spectator");
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_MATCH; });
  pass(1), picture("final_before");
  back(), moveTo(finals().times.timestampForStageBegin[0] + 120), pass(2);
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_MATCH; });
  pass(1), picture("final_game");
  tap("btn_observer");
  waitUntil([this] { return scene() == SCENE_GAME; });
  EXPECT_TRUE(GameGlobal::Instance().isObserverMode);
}

TEST_F(TheFinal, ShowsItsResult) {
  servers::ContestTurn::give(servers(), servers::Contest::finals);
  finals().winners = {1, 2, 1};
  moveTo(finals().times.timestampForShowResultBegin + 5);
  start(), pass(1);
  waitFor("Final: result");
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_RESULT; });
  pass(2), picture("final_result");
  EXPECT_TRUE(shows("Win!"));
}

TEST_F(TheFinal, ShowsEachPhaseAfterALogin) {
  servers::ContestTurn::give(servers(), servers::Contest::finals);
  const auto& times = finals().times;
  const int64_t begin = times.timestampForRegistrationBegin;
  finals().finalists[1] = &player();
  const struct {
    int64_t time;
    std::string_view face;
    int32_t scene;
  } phases[] = {{times.timestampForStageBegin[0] - 30, "Final soon", SCENE_FINAL_TOURNAMENT_MATCH},
                {times.timestampForStageBegin[0] + 120, "Your match!", SCENE_FINAL_TOURNAMENT_MATCH},
                {times.timestampForStageEnd[0] + 20, "Your match!", SCENE_FINAL_TOURNAMENT_MATCH},
                {times.timestampForDoingMatchEnd + 10, "Final is over", SCENE_FINAL_TOURNAMENT_MATCH},
                {times.timestampForShowResultBegin + 10, "Final: result", SCENE_FINAL_TOURNAMENT_RESULT}};
  for (const auto& phase : phases) {
    SCOPED_TRACE(phase.face);
    moveTo(phase.time - begin + times.timestampForRegistrationBegin);
    &phase == phases ? start() : restart();
    waitFor(phase.face);
    openFromLobby();
    waitUntil([&] { return scene() == phase.scene; });
    pass(1), picture("final_phase_" + std::to_string(&phase - phases));
  }
}

TEST_F(TheFinal, IsCalledOff) {
  logIn(-30, false);
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_MATCH; });
  finals().cancel(), pass(1);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  EXPECT_FALSE(sees("FINAL_TOURNAMENT_LOBBY_BUTTON/Root"));
}

}  // namespace
