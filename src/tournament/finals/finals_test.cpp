// The final tournament, as its two players and as the others see it.
#include "app/game_global.h"
#include "app/match_entry.h"
#include "app/tournament_state.h"
#include "data/tables/data_manager.h"
#include "items/owned/mailbox.h"
#include "net/messages/errors.h"
#include "net/messages/final_tournament.h"
#include "net/messages/match_turn.h"
#include "net/messages/matching.h"
#include "servers/mailbox.h"
#include "servers/match/hosted_match.h"
#include "servers/test_client.h"
#include "servers/tournament_final.h"
#include "servers/tournament_loadout.h"
#include "testing/playing.h"
#include "testing/whole_start.h"
#include "text/character_portrait.h"
#include "text/string_manager.h"
#include "tournament/shared/item_ban.h"
#include "tournament/shared/test_loadouts.h"
#include "tournament/shared/test_result.h"
#include "tournament/shared/tournament_texts.h"
#include "widgets/texture.h"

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
    start();
    pass(1);
  }
  void moveTo(int64_t time) { finals().moveOn(time - servers().clock.now()); }
  void fillLoadouts() {
    fillStages(*this, Finals::games);
    tap("btn_ok");
    pass(1);
  }
  // From the call to that game until its end leads back to the lobby.
  void winGame(int32_t game) {
    moveTo(finals().times.timestampForStageBegin[game - 1] + 20);
    pass(1);
    waitFor("Your tournament match begins!");
    pass(0.5);
    tap("btn_ok");
    waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; });
    pass(2);
    picture("final_room_" + std::to_string(game));
    tap("Match_Start_Button");
    back();
    EXPECT_EQ(scene(), SCENE_FINAL_TOURNAMENT_ROOM);
    picture("final_searching");
    waitUntil([this] { return scene() == SCENE_GAME; }, 20);
    pass(5);
    servers::HostedMatch::of(player())->leave(*finals().finalists[0]);
    waitUntil([&] { return finals().winners[game - 1] == 2; });
    confirmResult(*this);
    ASSERT_EQ(scene(), SCENE_LOBBY);
  }
  void openFromLobby() {
    while (popups() > 0) back();  // the news
    tap("Anchor/finaltournament/FINAL_TOURNAMENT_LOBBY_BUTTON/Root");
  }
};

TEST_F(TheFinal, TellsWhoHasLostAGameOfNoEarlierWin) {
  logIn(5, true);
  ASSERT_NO_FATAL_FAILURE(winGame(1));
  moveTo(finals().times.timestampForStageBegin[1] + 20);
  waitFor("Your tournament match begins!");
  tap("btn_ok");
  tap("Match_Start_Button");
  waitUntil([this] { return scene() == SCENE_GAME; }, 20);
  pass(5);
  servers().delay<P_CG_FINAL_TOURNAMENT_PLAYER_INFO>(servers::Servers::forever);
  servers::HostedMatch::of(player())->GiveUp(player().id);
  confirmResult(*this);
  pass(3);
  EXPECT_EQ(popups(), 0);
}

TEST_F(TheFinal, HasItsPlayersPrepareTheirLoadouts) {
  logIn(-200, true);
  waitFor("You have a place in the tournament");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_READY; });
  pass(1);
  picture("final_loadouts_asked");
  back();
  back();
  waitFor("You have a place in the tournament");
  tap("btn_cancel");
  pass(3);
  EXPECT_EQ(popups(), 0) << "who puts it off can do something else";
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_READY; });
  pass(1);
  fillLoadouts();
  for (const USER_TOURNAMENT_EQUIP_INFO& one : player().state<servers::TournamentLoadouts>().finals)
    EXPECT_TRUE(servers::isComplete(one));
  picture("final_ready");
  back();
  pass(1);
  picture("final_lobby");
}

TEST_F(TheFinal, AsksForNoLoadoutsThatAreOnlyLate) {
  logIn(-200, true);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_READY; });
  fillLoadouts();
  servers().refuse<P_CG_USER_FINAL_TOURNAMENT_EQUIP_INFO>(
      PACKET_ERROR_CODE::ERROR_USER_FINAL_TOURNAMENT_EQUIP);
  restart();
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_READY; });
  pass(3);
  EXPECT_EQ(popups(), 0);
  servers().restore();
  pass(70);
  EXPECT_EQ(popups(), 0);
  EXPECT_FALSE(tournamentItemBan().loadouts(TournamentItemBan::FinalTournament).empty());
}

TEST_F(TheFinal, TellsWhoAnswersTheReminderTooLate) {
  logIn(-200, true);
  waitFor("You have a place in the tournament");
  moveTo(finals().times.timestampForRegistrationEnd + 5);
  pass(1);
  tap("btn_ok");
  picture("final_reminded_too_late");
  EXPECT_TRUE(shows("The loadouts can no longer be changed."));
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

TEST_F(TheFinal, CallsWhoPreparesWhenItIsMovedForward) {
  logIn(-200, true);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_READY; });
  moveTo(finals().times.timestampForStageBegin[0] - 100);
  pass(1);
  EXPECT_EQ(scene(), SCENE_FINAL_TOURNAMENT_READY);
  moveTo(finals().times.timestampForStageBegin[0] + 5);
  waitFor("Your tournament match begins!");
}

TEST_F(TheFinal, TellsItsTimesRewardsAndRules) {
  logIn(-200, true);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_READY; });
  fillLoadouts();
  tap("btn_infomation");
  pass(0.5);
  picture("final_calendar");
  EXPECT_TRUE(shows("The Grand Final") && shows(matchTimeText(finals().times.timestampForStageBegin[0])));
  tap("btn_close");
  tap("btn_reward");
  pass(0.5);
  picture("final_rewards");
  const ITEM_BASE& gold = ::finals()._info->rewardInfo[Finals::games][0];
  EXPECT_TRUE(shows("All games won") &&
              shows(strings().GetCountStringFromItemType(gold.itemType, gold.itemValue)));
  tap("btn_left");
  tap("btn_left");
  tap("btn_left");
  EXPECT_TRUE(shows("No game won"));
  EXPECT_FALSE(canTap("btn_left"));
  tap("btn_close");
  tap("btn_rule");
  pass(0.5);
  picture("final_rules");
  EXPECT_TRUE(shows("Two players, three games on three maps."));
}

TEST_F(TheFinal, IsWonFromTheLoadoutsToTheReward) {
  logIn(-200, true);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_READY; });
  fillLoadouts();
  back();
  for (int32_t game = 1; game <= Finals::games; ++game) ASSERT_NO_FATAL_FAILURE(winGame(game));

  const auto mails = [this] { return player().state<servers::Mailbox>().mails.size(); };
  const size_t before = mails();
  moveTo(finals().times.timestampForShowResultBegin + 5);
  pass(1);
  EXPECT_EQ(mails(), before + 3);
  waitUntil([this] {
    return mailbox().GetMaliAllLastSeq() == player().state<servers::Mailbox>().mails.back().seq;
  });
  waitFor("Final: result");
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_RESULT; });
  pass(2);
  picture("final_own_win");
  EXPECT_EQ(textOf("Score_user2/label"), "3");
}

TEST_F(TheFinal, CallsAlsoWhoHasLeftTheReminderOpen) {
  logIn(-200, true);
  waitFor("You have a place in the tournament");
  moveTo(finals().times.timestampForStageBegin[0] + 20);
  pass(1);
  waitFor("Your tournament match begins!");
  picture("final_called_over_reminder");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; });
}

TEST_F(TheFinal, DoesNotAskForLoadoutsThatAreComplete) {
  logIn(-200, true);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_READY; });
  fillLoadouts();
  restart();
  pass(3);
  EXPECT_EQ(popups(), 0);
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_READY; });
  pass(1);
  EXPECT_EQ(popups(), 0);
}

TEST_F(TheFinal, LetsWhoWasRefusedSearchAgain) {
  logIn(20, true);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; });
  servers().refuse<P_CG_AUTO_MATCH>(PACKET_ERROR_CODE::ERROR_AUTO_MATCH);
  tap("Match_Start_Button");
  pass(1);
  if (canTap("btn_ok")) tap("btn_ok");
  EXPECT_TRUE(shows("Ready!"));
  servers().restore();
  tap("Match_Start_Button");
  waitUntil([this] { return scene() == SCENE_GAME; }, 20);
}

TEST_F(TheFinal, LetsWhoseMatchCouldNotBeStartedSearchAgain) {
  expectError("RC_ERROR");
  logIn(20, true);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; });
  servers().replace([](servers::Player& to, const P_CG_AUTO_MATCH&) {
    P_GC_AUTO_MATCH room;
    room.roomInfo.maxUserCount = 2;
    P_GC_GAME_START start;
    start.result = P_GC_GAME_START::Result::RC_ERROR;
    to.send(room);
    to.send(start);
  });
  tap("Match_Start_Button");
  waitFor("The match could not be started.");
  servers().restore();
  waitUntil([this] { return scene() == SCENE_GAME; }, 20);
}

TEST_F(TheFinal, CallsAgainWhoseMatchIsBrokenOffBeforeTheyEnterIt) {
  logIn(20, true);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; });
  tap("Match_Start_Button");
  waitUntil([] { return matchEntry().isInGameReady(); });
  player().send(P_GC_GAME_END());
  waitFor("Your tournament match begins!");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; });
  EXPECT_TRUE(canTap("Match_Start_Button"));
}

TEST_F(TheFinal, BringsItsTwoPlayersTogether) {
  player();  // the first account is the test's
  servers::TestClient rival(servers());
  servers::Player& other = rival.logIn("rival");
  servers::ContestTurn::give(servers(), servers::Contest::finals);
  finals().finalists = {&other, &player()};
  moveTo(finals().times.timestampForStageBegin[0] + 20);
  start();
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; });
  EXPECT_TRUE(shows(other.userInfo.nickName.str()));
  tap("Match_Start_Button");
  pass(10);
  EXPECT_EQ(scene(), SCENE_FINAL_TOURNAMENT_ROOM);
  P_CG_AUTO_MATCH search;
  search.playType = Define::PLAY_TYPE::PLAY_TYPE_FINAL_TOURNAMENT_INDIVIDUAL;
  search.mapID = 1;
  rival.send(search);
  waitUntil([this] { return scene() == SCENE_GAME; }, 20);
  EXPECT_EQ(servers::HostedMatch::of(player()), servers::HostedMatch::of(other));
}

TEST_F(TheFinal, LetsWhoWaitsInVainGo) {
  servers::ContestTurn::give(servers(), servers::Contest::finals);
  servers::Player& own = player();  // the first account is the test's
  finals().finalists = {&servers().signIn("absent"), &own};
  moveTo(finals().times.timestampForStageBegin[0] + 20);
  start();
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; });
  tap("Match_Start_Button");
  waitFor("Your opponent did not come. You win!", Finals::joining + 30);
  picture("final_in_vain");
  EXPECT_EQ(finals().winners[0], 2);
  EXPECT_FALSE(servers().heard<P_CG_LEAVE_MATCH>().empty()) << "the old search would go on";
  waitUntil([this] { return scene() == SCENE_LOBBY; }, 15);
  waitFor("You win!");
  waitFor("Your match!");  // nobody has read it
  moveTo(finals().times.timestampForStageBegin[1] + 5);
  waitFor("Your tournament match begins!");
}

TEST_F(TheFinal, TellsWhoHasNotPressedStartThatTheGameIsLost) {
  logIn(60, true);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; });
  waitFor("You did not come to your tournament match", Finals::joining);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
}

TEST_F(TheFinal, ShowsAnUnknownCharacterAsTheUsualOne) {
  logIn(20, true);
  for (auto& finalist : *::finals()._listPlayerInfo) finalist._characterID.fill(0);
  servers().refuse<P_CG_FINAL_TOURNAMENT_PLAYER_INFO>(PACKET_ERROR_CODE::ERROR_TOURNAMENT_WINNER);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; });
  pass(1);
  picture("final_unknown_character");
  EXPECT_EQ(the("User2/pivot/PI_UserList/ROOM_USER_LIST/invited/background/char_box/char_00")
                .get<widget::Texture>()
                ->path(),
            largePortraitOf(*tables().DefaultItemCharacter()));
}

TEST_F(TheFinal, KeepsTheCharactersSecretWhileTheyCanBeChanged) {
  servers::ContestTurn::give(servers(), servers::Contest::finals);
  finals().finalists = {&servers().signIn("one"), &servers().signIn("two")};
  start();
  waitFor("Final soon");
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_MATCH; });
  pass(1);
  picture("final_registration");
  EXPECT_TRUE(sees("user1/silhouette"));
  EXPECT_FALSE(canTap("btn_observer"));
  back();
  moveTo(finals().times.timestampForRegistrationEnd + 10);
  pass(2);
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_MATCH; });
  pass(1);
  EXPECT_FALSE(sees("user1/silhouette"));
}

TEST_F(TheFinal, IsWatchedByTheOthers) {
  logIn(-30, false);
  picture("final_lobby_spectator");
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_MATCH; });
  pass(1);
  picture("final_before");
  back();
  moveTo(finals().times.timestampForStageBegin[0] + 120);
  pass(2);
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_MATCH; });
  pass(1);
  picture("final_game");
  EXPECT_FALSE(sees("user1/silhouette"));
  tap("btn_observer");
  waitUntil([this] { return scene() == SCENE_GAME; });
  EXPECT_TRUE(global().isObserverMode);
}

TEST_F(TheFinal, LeavesNothingLockedWhenItIsRefused) {
  logIn(-30, false);
  servers().refuse<P_CG_FINAL_TOURNAMENT_PLAYER_INFO>(PACKET_ERROR_CODE::ERROR_TOURNAMENT_WINNER);
  openFromLobby();
  pass(0.5);
  picture("final_refused");
  EXPECT_EQ(scene(), SCENE_LOBBY);
  servers().restore();
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_MATCH; });
}

TEST_F(TheFinal, ShowsItsResult) {
  servers::ContestTurn::give(servers(), servers::Contest::finals);
  finals().winners = {1, 2, 1};
  moveTo(finals().times.timestampForShowResultBegin + 5);
  start();
  pass(1);
  waitFor("Final: result");
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_RESULT; });
  pass(2);
  picture("final_result");
  EXPECT_TRUE(sees("user1/info/win") && sees("user2/info/lose"));
  EXPECT_EQ(textOf("Score_user1/label"), "2");
  EXPECT_EQ(textOf("Score_user2/label"), "1");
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
    if (&phase == phases)
      start();
    else
      restart();
    waitFor(phase.face);
    openFromLobby();
    waitUntil([&] { return scene() == phase.scene; });
    pass(1);
    picture("final_phase_" + std::to_string(&phase - phases));
  }
}

TEST_F(TheFinal, IsCalledOff) {
  logIn(-30, false);
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_MATCH; });
  finals().cancel();
  pass(1);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  EXPECT_FALSE(sees("FINAL_TOURNAMENT_LOBBY_BUTTON/Root"));
}

TEST_F(TheFinal, GoesAllItsWayAgainIfItIsCalledOffAndPlannedAnew) {
  const char* const lacksLoadouts = "your loadouts aren't complete";
  logIn(Finals::joining + 1, true);
  waitFor("Your score: 0 : 1");
  tap("btn_ok");
  finals().cancel();
  servers().refuse<P_CG_USER_FINAL_TOURNAMENT_EQUIP_INFO>(
      PACKET_ERROR_CODE::ERROR_TOURNAMENT_MATCHTABLE_IN_GROUP);
  finals().begin();
  finals().finalists = {&servers().person(70), &player()};
  moveTo(servers().clock.now());
  pass(3);
  servers().restore();
  waitFor(lacksLoadouts, 20);
  tap("btn_cancel");
  moveTo(finals().times.timestampForStageBegin[0] + Finals::joining + 1);
  waitFor("You did not come to your tournament match", 30);
}

TEST_F(TheFinal, CallsWhoWaitsForAGameThatIsMovedAgain) {
  logIn(5, true);
  waitFor("Your tournament match begins!");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; });
  pass(1);
  moveTo(finals().times.timestampForStageBegin[0] - 60);
  waitFor("@tournament_put_off");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  waitFor("Your tournament match begins!", 70);
}

TEST_F(TheFinal, LeadsIntoAMatchThatBeganBeforeItWasCalledOff) {
  logIn(20, true);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; });
  tap("Match_Start_Button");
  waitUntil([] { return matchEntry().isInGameReady(); });
  player().send(P_GC_FINAL_TOURNAMENT_CANCEL());
  waitUntil([this] { return scene() == SCENE_GAME && !global().IsLockPacket(); }, 20);
}

TEST_F(TheFinal, IsJoinedAgainAfterALostConnection) {
  startsAsAWhole = true;
  servers::ContestTurn::give(servers(), servers::Contest::finals);
  start();
  downloadAndPlay(*this);
  waitFor("your loadouts aren't complete", 60);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_READY; });
  fillLoadouts();
  back();
  moveTo(finals().times.timestampForStageBegin[0] + 5);
  const auto join = [this] {
    waitFor("Go to the waiting room?", 60);
    pass(1);
    tap("btn_ok");
    waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; });
    tap("Match_Start_Button");
  };
  join();
  servers().cut();
  waitFor("connection was lost", 30);
  tap("OK");
  join();
  waitUntil([this] { return scene() == SCENE_GAME; }, 20);
}

TEST_F(TheFinal, TellsScoreAndTimeAfterARestartIntoAGame) {
  startsAsAWhole = true;
  servers::ContestTurn::give(servers(), servers::Contest::finals);
  start();
  downloadAndPlay(*this);
  waitFor("your loadouts aren't complete", 60);
  tap("btn_cancel");
  finals().winners[0] = 1;
  moveTo(finals().times.timestampForStageBegin[1] + 5);
  waitFor("Go to the waiting room?", 60);
  pass(1);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; });
  tap("Match_Start_Button");
  waitUntil([this] { return canTap("btn_roll"); }, 90);
  restart();
  waitUntil([this] { return canTap("Play"); }, 30);
  tap("Play");
  waitFor("You are back in the match", 60);
  pass(3);
  picture("final_restarted");
  const bool isRedLeft = sight::middleOf(the("lb_Score_user2")).x < sight::middleOf(the("lb_Score_user1")).x;
  EXPECT_EQ(textOf(isRedLeft ? "lb_Score_user2" : "lb_Score_user1"), "1")
      << "the player has won the first game";
  EXPECT_NE(textOf("tornament_time/txt_num"), "00:00:00");
  servers::HostedMatch::of(player())->leave(player());
  confirmResult(*this);
  pass(20);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  EXPECT_FALSE(shows("You did not come")) << "the game was played";
}

struct TheKoreanFinal : TheFinal {
  TheKoreanFinal() {
    language = "kr";
    account = servers::AccountKind::hoarder;
  }
};

TEST_F(TheKoreanFinal, FitsItsScreens) {
  logIn(-200, true);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_READY; });
  fillLoadouts();
  picture("final_kr_ready");
  tap("btn_infomation");
  pass(0.5);
  picture("final_kr_calendar");
  tap("btn_close");
  tap("btn_rule");
  pass(0.5);
  picture("final_kr_rules");
  tap("btn_close");
  tap("btn_reward");
  pass(0.5);
  picture("final_kr_rewards");
  tap("btn_close");
  back();
  moveTo(finals().times.timestampForStageBegin[0] + 20);
  pass(1);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; });
  pass(1);
  tap("Match_Start_Button");
  pass(0.5);
  picture("final_kr_room");
  moveTo(finals().times.timestampForStageEnd[0] + 20);
  restart();
  pass(1);
  picture("final_kr_lobby");
  openFromLobby();
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_MATCH; });
  pass(1);
  picture("final_kr_match");
}

}  // namespace
