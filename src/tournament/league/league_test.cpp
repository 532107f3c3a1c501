// The league tournament as a player goes through it, from the lobby to the result.
#include "app/game_global.h"
#include "app/ladder_users.h"
#include "app/schedules.h"
#include "app/tournament_state.h"
#include "items/owned/mailbox.h"
#include "lobby/start_up/test_visits.h"
#include "net/messages/login.h"
#include "net/messages/matching.h"
#include "servers/mailbox.h"
#include "servers/match/hosted_match.h"
#include "servers/tournament_league.h"
#include "servers/tournament_loadout.h"
#include "testing/playing.h"
#include "testing/whole_start.h"
#include "text/text_of.h"
#include "tournament/league/league_requests.h"
#include "tournament/shared/test_loadouts.h"
#include "tournament/shared/test_result.h"

namespace {

using servers::League;

struct TheLeague : Playing {
  TheLeague() { startsByItself = false; }
  League& league() { return servers().state<League>(); }

  // The player logs in so many seconds after a stage has begun; 3 is the first.
  void logInAtStage(int32_t stage, int64_t seconds, bool takesPart) {
    servers::ContestTurn::give(servers(), servers::Contest::league);
    if (takesPart) EXPECT_TRUE(league().apply(player()));
    moveTo(league().times.stageBegin[stage - 1] + seconds);
    start();
    pass(1);
  }
  void moveTo(int64_t time) { league().moveOn(time - servers().clock.now()); }
  void fillLoadouts(bool takesPicture = false) {
    tap("Receipt_Button");
    pass(0.5);
    fillStages(*this, 3);
    if (takesPicture) picture("league_loadouts");
    tap("btn_ok");
    pass(1);
  }
  // From the call to that stage's match to its result in the waiting room.
  void winMatch(int32_t stage) {
    moveTo(league().times.stageBegin[stage - 1] + 20);
    pass(1);
    waitFor("Your tournament match begins!");
    pass(0.5);
    tap("btn_ok");
    waitUntil([this] { return scene() == SCENE_LEAGUE_TOURNAMENT_ROOM; });
    pass(1);
    picture("league_room_" + std::to_string(stage));
    tap("Match_Start_Button");
    waitUntil([this] { return scene() == SCENE_GAME; }, 20);
    pass(5);
    servers::HostedMatch::of(player())->leave(*league().rivalOf(player()));
    waitUntil([&] { return league().entryOf(player()).stage == stage - 1; });
    confirmResult(*this);
    ASSERT_EQ(scene(), SCENE_LEAGUE_TOURNAMENT_ROOM);
    pass(3);
    EXPECT_TRUE(sees("User1/pivot/WinnerObj/Win_Img") && sees("User2/pivot/WinnerObj/Lose_Img"));
    tap("Result_Button/Button");
    waitUntil([this] { return scene() == SCENE_LOBBY; });
    pass(2);
    EXPECT_FALSE(shows("Your tournament match begins!")) << "it has been played";
  }
  // The players of that group stand on the screen.
  void expectGroup(int32_t bracket, int32_t group) {
    int people = 0;
    for (const USER_TOURNAMENT_PLAYER_INFO& one : league().group(bracket, group).players) {
      if (one.accountSeq < 1) continue;
      ++people;
      EXPECT_TRUE(shows(one.nickName.str()));
    }
    EXPECT_GT(people, 0);
  }
  void openFromLobby() {
    while (popups() > 0) back();  // the news
    tap("Anchor/leagueTournament/LEAGUE_TOURNAMENT_LOBBY_BUTTON/Root");
    for (int page = 0; page < 2 && canTap("TouchArea"); ++page) tap("TouchArea");  // the guide
  }
};

TEST_F(TheLeague, TakesAnApplication) {
  servers::ContestTurn::give(servers(), servers::Contest::league);
  player().record.ladder_point = 3000;
  start();
  waitFor("@league_state_apply");
  picture("league_lobby");
  tap("LEAGUE_TOURNAMENT_LOBBY_BUTTON/Root");
  pass(1);
  picture("league_guide");
  tap("TouchArea");
  pass(1);
  picture("league_guide_2");
  tap("TouchArea");
  waitUntil([this] { return scene() == SCENE_LEAGUE_TOURNAMENT_LOBBY; });
  pass(2);
  picture("league_registration");
  tap("btn_infomation");
  picture("league_calendar");
  tap("btn_close");
  tap("btn_rule");
  picture("league_rules");
  tap("btn_close");

  const int64_t before = player().wallet.cash_value;
  fillLoadouts(true);
  EXPECT_TRUE(league().applied.contains(&player()));
  EXPECT_NE(player().wallet.cash_value, before);
  waitFor("Change loadout");
  picture("league_applied");
  back();
  EXPECT_EQ(scene(), SCENE_LOBBY);
  waitFor("Loadouts");
  picture("league_lobby_applied");
}

TEST_F(TheLeague, TakesAnApplicationAlsoIfItWasPlannedAfterTheTimetableWasTold) {
  servers::ContestTurn::give(servers(), servers::Contest::league);
  start();
  waitFor("@league_state_apply");
  schedules()._scheduleLeagueTournamentTimeInfos.emplace();
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_LEAGUE_TOURNAMENT_LOBBY; });
  pass(2);
  fillLoadouts();
  EXPECT_TRUE(league().applied.contains(&player()));
}

TEST_F(TheLeague, HasNoShareForWhoIsInNoRanking) {
  servers::ContestTurn::give(servers(), servers::Contest::league);
  moveTo(league().times.registerBegin + 60);
  start();
  pass(1);
  ladderUsers()._myRank = 0;
  ladderUsers()._rankTotalpeople = 1000;
  go(SCENE_LEAGUE_TOURNAMENT_LOBBY);
  pass(1);
  picture("league_without_rank");
  EXPECT_THAT(textOf("title_rank/rank"), testing::Not(testing::HasSubstr("Top")));
}

TEST_F(TheLeague, CallsToTheFirstMatchAlsoWhileNobodyTellsWhoHasAPlace) {
  servers::ContestTurn::give(servers(), servers::Contest::league);
  EXPECT_TRUE(league().apply(player()));
  start();
  moveTo(league().times.registerEnd - 5);
  pass(1);
  servers().delay<P_CG_LEAGUE_TOURNAMENT_PLAYER_INFO>(servers::Servers::forever);
  pass(league().times.stageBegin[2] - servers().clock.now() + 10);
  tap("btn_ok");
  tap("Match_Start_Button");
  waitUntil([this] { return scene() == SCENE_GAME; });
}

TEST_F(TheLeague, ItsGuideIsClosedByTheBackKey) {
  servers::ContestTurn::give(servers(), servers::Contest::league);
  start();
  pass(1);
  tap("Anchor/leagueTournament/LEAGUE_TOURNAMENT_LOBBY_BUTTON/Root");
  EXPECT_TRUE(sees("TouchArea"));
  back();
  pass(0.5);
  EXPECT_EQ(popups(), 0);
}

TEST_F(TheLeague, ARefusedApplicationCostsNothingAndCanBeRepeated) {
  servers::ContestTurn::give(servers(), servers::Contest::league);
  start();
  go(SCENE_LEAGUE_TOURNAMENT_LOBBY);
  pass(1);
  const int64_t before = player().wallet.cash_value;
  servers().refuse<P_CG_LEAGUE_TOURNAMENT_APPLY>(PACKET_ERROR_CODE::ERROR_LEAGUE_TOURNAMENT_APPLY);
  fillLoadouts();
  EXPECT_TRUE(shows("You could not be registered"));
  EXPECT_EQ(player().wallet.cash_value, before);
  EXPECT_TRUE(shows("Apply"));
  servers().restore();
  fillLoadouts();
  EXPECT_TRUE(league().applied.contains(&player()));
}

TEST_F(TheLeague, IsWonFromTheApplicationToTheReward) {
  servers::ContestTurn::give(servers(), servers::Contest::league);
  start();
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_LEAGUE_TOURNAMENT_LOBBY; });
  pass(1);
  fillLoadouts();
  back();
  ASSERT_TRUE(league().applied.contains(&player()));
  for (int32_t stage = 3; stage >= 1; --stage) ASSERT_NO_FATAL_FAILURE(winMatch(stage));

  const auto mails = [this] { return player().state<servers::Mailbox>().mails.size(); };
  const size_t before = mails();
  const int64_t trophies = player().state<servers::LeagueTrophies>().first;
  moveTo(league().times.resultBegin + 5);
  pass(1);
  EXPECT_EQ(mails(), before + 2);
  waitUntil([this] {
    return mailbox().GetMaliAllLastSeq() == player().state<servers::Mailbox>().mails.back().seq;
  });
  EXPECT_EQ(player().state<servers::LeagueTrophies>().first, trophies + 1);
  waitFor("League results");
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH; });
  pass(4);
  picture("league_own_win");
  EXPECT_TRUE(shows("Bracket 2"));
  EXPECT_TRUE(shows(player().userInfo.nickName.str()));
}

TEST_F(TheLeague, TellsWhoHasLostOfNoEarlierWin) {
  servers::ContestTurn::give(servers(), servers::Contest::league);
  ASSERT_TRUE(league().apply(player()));
  start();
  ASSERT_NO_FATAL_FAILURE(winMatch(3));
  moveTo(league().times.stageBegin[1] + 20);
  waitFor("Your tournament match begins!");
  tap("btn_ok");
  tap("Match_Start_Button");
  waitUntil([this] { return scene() == SCENE_GAME; }, 20);
  pass(5);
  servers().delay<P_CG_LEAGUE_TOURNAMENT_PLAYER_INFO>(servers::Servers::forever);
  servers::HostedMatch::of(player())->GiveUp(player().id);
  confirmResult(*this);
  tap("Result_Button/Button");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  pass(3);
  EXPECT_EQ(popups(), 0);
  openFromLobby();
  EXPECT_FALSE(canTap("Match_Start_Button")) << "it has been played";
}

TEST_F(TheLeague, LetsWhoWasRefusedSearchAgain) {
  logInAtStage(3, 20, true);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_LEAGUE_TOURNAMENT_ROOM; });
  servers().refuse<P_CG_AUTO_MATCH>(PACKET_ERROR_CODE::ERROR_AUTO_MATCH);
  tap("Match_Start_Button");
  waitFor("No match could be found.");
  picture("league_room_refused");
  servers().restore();
  waitFor("Your tournament match begins!");
  tap("btn_ok");
  tap("Match_Start_Button");
  waitUntil([this] { return scene() == SCENE_GAME; }, 20);
}

TEST_F(TheLeague, ShowsBothBracketsAndTheirGroups) {
  logInAtStage(3, 120, true);  // the player hasn't come in time
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_LEAGUE_TOURNAMENT_MATCH; });
  pass(6);
  picture("league_bracket");
  expectGroup(1, 1);
  tap("NextRoundIconRight");
  pass(1);
  expectGroup(1, 2);
  tap({"btn_tab_Matching", "Best bracket"});
  pass(4);
  expectGroup(0, 1);
  EXPECT_TRUE(shows("My bracket"));
  tap("btn_tab_Reward");
  pass(1);
  picture("league_rewards");
  tap("btn_close");
  tap("btn_observer");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_GAME; });
  EXPECT_TRUE(global().isObserverMode);
  pass(8);
  back();
  tap("Yes");
  waitUntil([this] { return scene() == SCENE_LEAGUE_TOURNAMENT_MATCH; });
  pass(4);
  picture("league_watched");
  EXPECT_FALSE(global().isObserverMode);
}

TEST_F(TheLeague, ShowsItsFinalAndTheWinner) {
  logInAtStage(1, 120, false);
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH; });
  pass(3);
  picture("league_final");
  EXPECT_TRUE(shows("The final ends in"));
  moveTo(league().times.resultBegin + 5);
  restart();
  pass(1);
  waitFor("League results");
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH; });
  pass(3);
  picture("league_final_won");
  const std::string winner = league().brackets[0].winner()->who->userInfo.nickName.str();
  EXPECT_TRUE(sees(textOf("user1/info/lb_name") == winner ? "user1/info/win" : "user2/info/win"));
  EXPECT_TRUE(shows("All matches are played"));
  tap("btn_winners");
  waitUntil([this] { return scene() == SCENE_LEAGUE_TOURNAMENT_REWARD; });
  pass(1);
  EXPECT_TRUE(shows("Winner of group 1"));
  back();
  pass(1);
  EXPECT_EQ(scene(), SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH);
}

TEST_F(TheLeague, ShowsItsFinalAlsoAfterItWasAnnouncedAnew) {
  logInAtStage(1, 120, false);
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH; });
  pass(2);
  moveTo(servers().clock.now() + 10);
  pass(5);
  picture("league_final_announced_anew");
  EXPECT_FALSE(textOf("user1/info/lb_name").empty());
  EXPECT_TRUE(sees("user1/info/lb_name"));
}

TEST_F(TheLeague, IsWonByWhoWaitsInVain) {
  servers::ContestTurn::give(servers(), servers::Contest::league);
  EXPECT_TRUE(league().apply(player()));
  EXPECT_TRUE(league().apply(servers().signIn("somebody else")));
  moveTo(league().times.stageBegin[2] + 20);
  start();
  tap("btn_ok");
  tap("Match_Start_Button");
  pass(League::joining - 25);
  waitFor("Your opponent did not come. You win!", 20);
  EXPECT_EQ(league().entryOf(player()).stage, 2);
  tap("btn_ok");
  pass(2);
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

TEST_F(TheLeague, FollowsItsStagesToTheFinal) {
  logInAtStage(2, 120, false);
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_LEAGUE_TOURNAMENT_MATCH; });
  pass(5);
  picture("league_semi_final");
  waitUntil([this] { return scene() == SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH; }, 400);
  pass(4);
  picture("league_final_followed");
  EXPECT_FALSE(textOf("user1/info/lb_name").empty() || textOf("user2/info/lb_name").empty());
  back();
  pass(3);
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

TEST_F(TheLeague, ComesBackToTheFinalThatWasWatched) {
  logInAtStage(1, 120, true);
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH; });
  pass(3);
  tap({"btn_tab_Matching", "Best bracket"});
  pass(1);
  tap("btn_observer");
  waitUntil([this] { return scene() == SCENE_GAME; });
  pass(8);
  back();
  tap("Yes");
  waitUntil([this] { return scene() == SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH; });
  pass(4);
  picture("league_final_of_the_best");
  const auto charactersOf = [this] {
    return servers().heard<P_CC_LEAGUE_TOURNAMENT_GET_CHARACTER_INFO>().back().tournamentGroupNumber;
  };
  EXPECT_EQ(charactersOf(), 0);
  tap({"btn_tab_Matching", "My bracket"});
  pass(1);
  EXPECT_EQ(charactersOf(), 1);
  EXPECT_TRUE(sees({"btn_tab_Matching", "Best bracket"}));

  using Table = P_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP;
  servers().refuse<Table>(PACKET_ERROR_CODE::ERROR_TOURNAMENT_MATCHTABLE_IN_GROUP);
  tap("btn_tab_Matching");
  pass(1);
  EXPECT_TRUE(sees({"btn_tab_Matching", "Best bracket"})) << "it was refused";
  servers().restore();
  pass(3);

  auto table = league().group(0, 1);
  ASSERT_TRUE(sees("user2/info/lb_name"));
  for (USER_TOURNAMENT_PLAYER_INFO& one : table.players | std::views::drop(1)) one = {};
  table.players[0].stage = 1;
  player().send(table);
  pass(0.5);
  EXPECT_TRUE(sees("user1/info/lb_name"));
  EXPECT_FALSE(sees("user2/info/lb_name")) << "the finalist of the other bracket";
  player().send(league().group(0, 1));
  pass(0.5);
  EXPECT_TRUE(sees("user2/info/lb_name") && sees("user2/char/char"));
}

TEST_F(TheLeague, AsksForARefusedTableAgainAfterAPause) {
  logInAtStage(1, 120, false);
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH; });
  using Ask = P_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP;
  servers().refuse<Ask>(PACKET_ERROR_CODE::ERROR_TOURNAMENT_MATCHTABLE_IN_GROUP);
  const size_t before = servers().heard<Ask>().size();
  NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP(1, 1, 0);
  pass(1);
  picture("league_table_refused");
  EXPECT_EQ(servers().heard<Ask>().size(), before + 1);
  waitUntil([&] { return servers().heard<Ask>().size() == before + 2; });
}

TEST_F(TheLeague, OpensItsRegistrationWhileThePlayerWaits) {
  servers::ContestTurn::give(servers(), servers::Contest::league);
  moveTo(league().times.registerBegin - 8);
  start();
  go(SCENE_LEAGUE_TOURNAMENT_LOBBY);
  pass(15);
  fillLoadouts();
  EXPECT_TRUE(league().applied.contains(&player()));
}

TEST_F(TheLeague, SaysThatThereIsNoOtherBracketForThePlayer) {
  logInAtStage(3, 120, false);
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_LEAGUE_TOURNAMENT_MATCH; });
  pass(5);
  auto& own = *tournaments()._leagueTournamentInfo._tournamentPlayInfo;
  own.isApplyed = true;
  own.tournamentGroupNumber = 0;  // one of the best
  tap("btn_tab_Matching");
  EXPECT_TRUE(shows("You don't take part in another bracket."));
}

TEST_F(TheLeague, ShowsEachPhaseAfterALogin) {
  servers::ContestTurn::give(servers(), servers::Contest::league);
  ASSERT_TRUE(league().apply(player()));
  const League::Times& times = league().times;
  const struct {
    int64_t time;
    std::string_view face;
    int32_t scene;
  } phases[] = {{times.registerBegin + 60, "Loadouts", SCENE_LEAGUE_TOURNAMENT_LOBBY},
                {times.matchBegin - 30, "Begins soon", SCENE_LEAGUE_TOURNAMENT_LOBBY},
                {times.stageBegin[2] + 120, "Watch", SCENE_LEAGUE_TOURNAMENT_MATCH},
                {times.stageEnd[2] + 20, "Bracket", SCENE_LEAGUE_TOURNAMENT_MATCH},
                {times.stageBegin[0] + 20, "Bracket", SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH},
                {times.matchEnd + 10, "Bracket", SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH},
                {times.resultBegin + 10, "League results", SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH}};
  const int64_t begin = times.registerBegin;
  for (const auto& phase : phases) {
    SCOPED_TRACE(phase.face);
    moveTo(phase.time - begin + times.registerBegin);
    if (&phase == phases)
      start();
    else
      restart();
    waitFor(phase.face);
    openFromLobby();
    waitUntil([&] { return scene() == phase.scene; });
    pass(2);
  }
}

TEST_F(TheLeague, NamesTheWinnersOfEachGrade) {
  start();
  go(SCENE_LEAGUE_TOURNAMENT_REWARD);
  pass(1);
  picture("league_winners");
  EXPECT_TRUE(shows("Winner of group 1"));
  for (int32_t grade = 8; grade >= 1; --grade) {
    tap("grade_" + std::to_string(grade));
    pass(1);
    EXPECT_TRUE(shows(League::pastWinner(servers(), grade, 0).userInfo.nickName.str())) << grade;
  }
  picture("league_winners_best");
}

TEST_F(TheLeague, IsCalledOff) {
  servers::ContestTurn::give(servers(), servers::Contest::league);
  start();
  go(SCENE_LEAGUE_TOURNAMENT_LOBBY);
  pass(1);
  league().end();
  pass(1);
  tap("btn_ok");
  EXPECT_EQ(scene(), SCENE_LOBBY);
  EXPECT_FALSE(sees("LEAGUE_TOURNAMENT_LOBBY_BUTTON/Root"));
}

struct TheLeagueCutOff : TheLeague {
  TheLeagueCutOff() { startsAsAWhole = true; }
  void enter() {
    start();
    downloadAndPlay(*this);
    arrive();
  }
  void arrive() {
    waitUntil([this] { return scene() == SCENE_LOBBY && player().isOnline(); }, 60);
    pass(4);
  }
  void comeBack() {
    waitFor("connection was lost", 30);
    tap("OK");
    arrive();
  }
};

TEST_F(TheLeagueCutOff, AnApplicationIsPaidOnce) {
  servers::ContestTurn::give(servers(), servers::Contest::league);
  enter();
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_LEAGUE_TOURNAMENT_LOBBY; });
  const int64_t before = player().wallet.cash_value;
  servers().replace([this](servers::Player& one, const P_CG_LEAGUE_TOURNAMENT_APPLY&) {
    EXPECT_TRUE(league().apply(one));
    servers().cut();  // before the answer
  });
  fillLoadouts();
  servers().restore();
  comeBack();
  const int64_t after = player().wallet.cash_value;
  EXPECT_LT(after, before);
  openFromLobby();
  waitFor("Change loadout");
  fillLoadouts();
  EXPECT_EQ(player().wallet.cash_value, after);
}

TEST_F(TheLeagueCutOff, WhoWasSearchingStillComesToTheMatch) {
  servers::ContestTurn::give(servers(), servers::Contest::league);
  enter();
  EXPECT_TRUE(league().apply(player()));
  moveTo(league().times.stageBegin[2] + 5);
  waitFor("Go to the waiting room?");
  pass(1);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_LEAGUE_TOURNAMENT_ROOM; });
  tap("Match_Start_Button");
  servers().cut();
  comeBack();
  picture("league_back_from_cut");
  if (scene() != SCENE_GAME) {
    waitFor("Go to the waiting room?");
    pass(1);
    tap("btn_ok");
    tap("Match_Start_Button");
  }
  waitUntil([this] { return scene() == SCENE_GAME; }, 20);
}

struct TheKoreanLeague : TheLeague {
  TheKoreanLeague() {
    language = "kr";
    account = servers::AccountKind::hoarder;
  }
};

TEST_F(TheKoreanLeague, FitsItsScreens) {
  servers::ContestTurn::give(servers(), servers::Contest::league);
  league().limitMode = LEAGUE_TOURNAMENT_LIMIT_MODE::LG_GOODS;
  start();
  pass(1);
  tap("LEAGUE_TOURNAMENT_LOBBY_BUTTON/Root");
  pass(1);
  picture("league_kr_guide");
  tap("TouchArea");
  tap("TouchArea");
  pass(2);
  picture("league_kr_registration");
  fillLoadouts();
  picture("league_kr_applied");
  tap("btn_infomation");
  picture("league_kr_calendar");
  tap("btn_close");
  tap("btn_rule");
  picture("league_kr_rules");
  tap("btn_close");
  moveTo(league().times.stageBegin[2] + 120);
  restart();
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_LEAGUE_TOURNAMENT_MATCH; });
  pass(5);
  picture("league_kr_bracket");
  tap("btn_tab_Reward");
  pass(1);
  picture("league_kr_rewards");
  tap("btn_close");
  moveTo(league().times.resultBegin + 10);
  restart();
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH; });
  pass(3);
  picture("league_kr_final");
}

TEST_F(LobbyVisits, ToALeaguesBracketAskForTheTimeAndForgetItsResult) {
  start();
  waitForStart();
  using Result = Define::TOURNAMENT_MATCH_RESULT;
  cup()._tournamentResult = league()._tournamentResult = Result::TMR_WIN;
  const size_t before = asked<P_CG_SERVER_TIME>();
  engine::Object::create("bracket").addByName("LeagueTournamentMatchSceneMessage");
  pass(1);
  EXPECT_EQ(asked<P_CG_SERVER_TIME>(), before + 1);
  EXPECT_EQ(league()._tournamentResult, Result::TMR_NONE);
  EXPECT_EQ(cup()._tournamentResult, Result::TMR_WIN);
}

}  // namespace
