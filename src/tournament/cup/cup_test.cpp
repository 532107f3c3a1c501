// The tournament as a player goes through it, from the lobby to the winner.
#include "app/game_global.h"
#include "app/tournament_state.h"
#include "items/characters/large_portrait.h"
#include "match/entry/match_making.h"
#include "net/messages/lobby.h"
#include "net/messages/matching.h"
#include "rules/alert_marks.h"
#include "servers/mailbox.h"
#include "servers/match/hosted_match.h"
#include "servers/match/rooms.h"
#include "servers/tournament.h"
#include "servers/tournament_loadout.h"
#include "testing/device_zone.h"
#include "testing/playing.h"
#include "text/string_manager.h"
#include "tournament/shared/cup_requests.h"
#include "tournament/shared/item_ban.h"
#include "tournament/shared/lobby_states.h"
#include "tournament/shared/test_loadouts.h"
#include "tournament/shared/test_result.h"
#include "tournament/shared/tournament_texts.h"
#include "ui/direct_move_manager.h"
#include "ui/news.h"
#include "ui/popup_info.h"
#include "widgets/sprite.h"

namespace {

using servers::Cup;

struct TheCup : Playing {
  TheCup() { startsByItself = false; }
  void SetUp() override {
    start();
    tournamentLobby()._isTournamentAnimation = true;  // which the start-up popups do
    marksChanged()();
  }
  Cup& cup() { return servers().state<Cup>(); }

  // In the middle of that stage's time to join; 4 is the first.
  void moveToStage(int32_t stage, int64_t seconds = 20) {
    const int64_t begin = cup().info.timestampForStageBegin[stage - 1];
    cup().moveOn(begin + seconds - servers().clock.now());
    pass(1);
  }

  // From the call to that stage's match to its result in the waiting room.
  void winMatch(int32_t stage, int32_t calledFrom = SCENE_LOBBY) {
    moveToStage(stage, calledFrom == SCENE_LOBBY ? 20 : -5);
    if (calledFrom != SCENE_LOBBY) {
      go(calledFrom);
      pass(6);
      picture("cup_called_elsewhere");
    }
    tap("btn_ok");
    tap("Match_Start_Button");
    waitUntil([this] { return scene() == SCENE_GAME; });
    pass(5);
    servers::HostedMatch::of(player())->leave(*cup().rivalOf(player()));
    waitUntil([&] { return cup().bracket.find(player())->stage == stage - 1; });
    confirmResult(*this);
    ASSERT_EQ(scene(), SCENE_TOURNAMENT_ROOM);
    pass(3);
    EXPECT_TRUE(sees("User1/pivot/WinnerObj/Win_Img") && sees("User2/pivot/WinnerObj/Lose_Img"));
  }
};

TEST_F(TheCup, IsAnnouncedInTheLobby) {
  waitFor("Apply now");
  picture("cup_lobby");
  tap("Anchor/tournament/Root");
  ASSERT_EQ(scene(), SCENE_TOURNAMENT_LOBBY);
  pass(2);
  picture("cup_registration");
  tap("btn_back");
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

TEST_F(TheCup, TellsItsTimesRewardsAndRules) {
  go(SCENE_TOURNAMENT_LOBBY);
  pass(2);
  tap("btn_infomation");
  picture("cup_calendar");
  EXPECT_TRUE(shows("Round 3") && shows(matchTimeText(cup().info.timestampForStageBegin[1])));
  EXPECT_TRUE(shows("within 90 seconds")) << "who comes later has lost";
  tap("btn_close");
  tap("btn_reward");
  picture("cup_rewards");
  tap("btn_left");
  const ITEM_BASE& gold = cup().info.rewards[3][0];
  EXPECT_TRUE(shows("Wins: 3") && shows(strings().GetCountStringFromItemType(gold.itemType, gold.itemValue)));
  tap("btn_close");
  tap("btn_rule");
  picture("cup_rules");
  EXPECT_TRUE(shows("Apply with two loadouts: two characters, two dice and 18 skill cards."));
}

// The opening of the first visit is longer than that of the others.
TEST_F(TheCup, ItsRegistrationIsWholeAfterABriefFirstLook) {
  go(SCENE_TOURNAMENT_LOBBY);
  pass(0.2);
  go(SCENE_LOBBY);
  go(SCENE_TOURNAMENT_LOBBY);
  pass(2);
  EXPECT_EQ(the("Anchor/glow").get<widget::Sprite>()->alpha(), 1);
}

TEST_F(TheCup, EndsTheShortcutThatLedToIt) {
  auto& moves = DirectMoveManager::Instance();
  moves.StartMove(DirectMoveManager::COMMON, UIDefine::DIRECT_MOVE_TYPE::TOURNAMENT, "Play in a tournament");
  waitFor("Play in a tournament");
  EXPECT_EQ(scene(), SCENE_TOURNAMENT_LOBBY);
  EXPECT_FALSE(moves.HasWork());
}

TEST_F(TheCup, TakesAnApplicationWithItsLoadouts) {
  go(SCENE_TOURNAMENT_LOBBY);
  pass(2);
  tap("Receipt_Button");
  pass(0.5);
  fillStages(*this, 2);
  tap("btn_ok");
  pass(0.5);
  EXPECT_TRUE(cup().applied.contains(&player()));
  EXPECT_EQ(player().state<servers::TournamentLoadouts>().cup.size(), 2u);
  waitFor("Change loadout");
  picture("cup_applied");
  back();
  EXPECT_TRUE(shows("Loadouts"));
  picture("cup_lobby_applied");
}

TEST_F(TheCup, CallsWhoChangesLoadoutsWhenTheMatchesBegin) {
  cup().apply(player());
  moveToStage(4, -5);
  go(SCENE_TOURNAMENT_LOBBY);
  pass(2);
  tap("Receipt_Button");
  waitFor("Your tournament match begins!");
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

TEST_F(TheCup, SendsNobodyOutOfTheRoomBecauseOfAScreenThatWasLeft) {
  cup().apply(player());
  go(SCENE_TOURNAMENT_LOBBY);
  pass(2);
  moveToStage(4, -5);  // it is announced with other times
  waitFor("Your tournament match begins!");
  tap("btn_ok");
  pass(5);
  EXPECT_EQ(scene(), SCENE_TOURNAMENT_ROOM);
  EXPECT_EQ(popups(), 0);
}

TEST_F(TheCup, TakesNobodyBetweenRegistrationAndMatches) {
  moveToStage(4, -30);
  go(SCENE_TOURNAMENT_LOBBY);
  pass(2);
  picture("cup_closed");
  EXPECT_TRUE(shows("Closed, begins in"));
  EXPECT_FALSE(canTap("Receipt_Button"));
}

TEST_F(TheCup, TellsWhoseApplicationWasNotTaken) {
  go(SCENE_TOURNAMENT_LOBBY);
  pass(2);
  servers().replace(
      [](servers::Player& to, const P_CG_TOURNAMENT_APPLY&) { to.send(P_GC_TOURNAMENT_APPLY()); });
  NetworkProcess::Send_CG_TOURNAMENT_APPLY();
  waitFor("You could not be registered. Please try again.");
  EXPECT_TRUE(shows("Apply"));
}

TEST_F(TheCup, ARefusedApplicationCanBeRepeated) {
  go(SCENE_TOURNAMENT_LOBBY);
  pass(2);
  servers().refuse<P_CG_TOURNAMENT_APPLY>(PACKET_ERROR_CODE::ERROR_TOURNAMENT_APPLY);
  tap("Receipt_Button");
  pass(0.5);
  tap("btn_ok");
  tap("OK");
  pass(1);
  EXPECT_TRUE(shows("Apply"));
  servers().restore();
  tap("Receipt_Button");
  pass(0.5);
  tap("btn_ok");
  pass(1);
  EXPECT_TRUE(cup().applied.contains(&player()));
}

TEST_F(TheCup, IsSeenByTravellersWhoHaveApplied) {
  cup().info.mcc = {'4', '5', '0'};
  cup().moveOn(1);
  pass(1);
  EXPECT_FALSE(sees("Anchor/tournament/Root"));
  cup().apply(player());
  cup().moveOn(1);
  pass(1);
  EXPECT_TRUE(shows("Loadouts"));
}

TEST_F(TheCup, KeepsWhoHasNoOpponentInTheRoom) {
  cup().apply(player());
  servers().replace([](servers::Player& to, const P_CG_TOURNAMENT_GET_OPPONENT&) {
    to.send(P_GC_TOURNAMENT_GET_OPPONENT());
  });
  moveToStage(4);
  tap("btn_ok");
  pass(2);
  picture("cup_no_opponent");
  EXPECT_EQ(scene(), SCENE_TOURNAMENT_ROOM);
  EXPECT_TRUE(canTap("Ready!"));
}

TEST_F(TheCup, CallsToTheWaitingRoomAndIntoTheMatch) {
  cup().apply(player());
  moveToStage(4);
  waitFor("Your tournament match begins!");
  picture("cup_called");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
  pass(2);
  picture("cup_room");
  // A practice match that was looked at last has no count-down.
  global().chooseMatch(Define::PLAY_TYPE::PLAY_TYPE_AI_2);
  tap("Match_Start_Button");
  waitUntil([this] { return sees("alarm_num/count"); });
  pass(1);
  EXPECT_EQ(scene(), SCENE_TOURNAMENT_ROOM);
  waitUntil([this] { return scene() == SCENE_GAME; });
}

TEST_F(TheCup, IsFoundAgainByWhoLeavesTheRoom) {
  cup().apply(player());
  moveToStage(4);
  tap("btn_cancel");
  tap("Anchor/tournament/Root");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
  pass(1);
  tap("btn_back");
  pass(1);
  ASSERT_EQ(scene(), SCENE_LOBBY);
  moveToStage(4, 120);
  pass(2);
  picture("cup_left");
  if (canTap("btn_ok")) tap("btn_ok");
  tap("Anchor/tournament/Root");
  pass(5);
  ASSERT_EQ(scene(), SCENE_TOURNAMENT_MATCH);
  picture("cup_bracket_again");
  EXPECT_TRUE(shows("Park Cup"));
}

TEST_F(TheCup, CallsNobodyAgainWhoStopsWaitingForTheirOpponent) {
  cup().apply(player());
  cup().apply(servers().signIn("somebody else"));
  moveToStage(4);
  tap("btn_ok");
  tap("Match_Start_Button");
  pass(1);
  back();
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  pass(5);
  EXPECT_EQ(popups(), 0);
  tap("Anchor/tournament/Root");
  waitUntil([this] { return canTap("Ready!"); });
}

TEST_F(TheCup, ShowsItsBracket) {
  moveToStage(4, 120);
  tap("Anchor/tournament/Root");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_MATCH; });
  pass(5);
  picture("cup_bracket_8");
  const auto nameAt = [this](size_t seat) { return cup().bracket.seats[seat].who->userInfo.nickName.str(); };
  EXPECT_TRUE(shows(nameAt(0)) && shows(nameAt(7)));
  tap("NextRoundIconRight");
  EXPECT_TRUE(shows("Round 1, group 2"));
  EXPECT_TRUE(shows(nameAt(Cup::playersInGroup)));
  tap("btn_tab_Matching");
  picture("cup_groups");
  tap("btn_close");
  moveToStage(2, 120);
  pass(5);
  picture("cup_bracket_late");
  moveToStage(1, 120);
  pass(6);
  picture("cup_bracket_final");
}

TEST_F(TheCup, ShowsTheTimeAlsoWhenAnEntryComesMeanwhile) {
  moveToStage(4, 120);
  tap("Anchor/tournament/Root");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_MATCH; });
  waitUntil([this] { return sees("Anchor/Trophy_Ribbon"); });
  NetworkProcess::Send_CG_TOURNAMENT_PLAYER_INFO();
  pass(5);
  EXPECT_TRUE(sees("Anchor/Time/max/time"));
}

TEST_F(TheCup, LetsAMatchBeWatchedAndShowsItsBracketAgain) {
  moveToStage(4, 120);
  tap("Anchor/tournament/Root");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_MATCH; });
  pass(5);
  tap("btn_observer");
  picture("cup_watch");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_GAME; });
  EXPECT_TRUE(global().isObserverMode);
  pass(8);
  back();
  tap("Yes");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_MATCH; });
  pass(4);
  picture("cup_watched");
  EXPECT_FALSE(global().isObserverMode);
}

TEST_F(TheCup, ShowsWhoHasWonTheMatchAndGoesOn) {
  cup().apply(player());
  winMatch(4);
  picture("cup_result");
  tellNews({.message = "News that nobody reads"});
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  waitFor("News that nobody reads");
}

TEST_F(TheCup, ShowsNoOldResultBeforeTheNextMatch) {
  cup().apply(player());
  for (const double looksFor : {0.0, 0.5, 1.0}) {
    SCOPED_TRACE(looksFor);
    const int32_t stage = cup().bracket.seats.empty() ? 4 : cup().bracket.find(player())->stage;
    moveToStage(stage);
    waitFor("Your tournament match begins!");
    tap("btn_ok");
    pass(2);
    picture("cup_next_room_" + std::to_string(stage));
    EXPECT_FALSE(sees("WinnerObj/Win_Img") || sees("WinnerObj/Lose_Img"));
    tap("Match_Start_Button");
    waitUntil([this] { return scene() == SCENE_GAME; });
    pass(5);
    servers::HostedMatch::of(player())->leave(*cup().rivalOf(player()));
    confirmResult(*this);
    ASSERT_EQ(scene(), SCENE_TOURNAMENT_ROOM);
    pass(looksFor);
    tap("OK");
    waitUntil([this] { return scene() == SCENE_LOBBY; });
  }
}

TEST_F(TheCup, GoesToWhoIsAheadWhenItsTimeIsUpAndCostsNoVey) {
  cup().apply(player());
  const int64_t vey = player().wallet.vey_value;
  moveToStage(4);
  tap("btn_ok");
  tap("Match_Start_Button");
  waitUntil([this] { return scene() == SCENE_GAME; });
  pass(10);
  const auto match = servers::HostedMatch::of(player());
  match->infoOf(player().id)._playMoney = 1;
  const std::string rival = cup().rivalOf(player())->userInfo.nickName.str();
  cup().moveOn(cup().info.timestampForStageEnd[3] + 1 - servers().clock.now());
  waitFor("Time is up!");
  picture("cup_time_up");
  pass(9);
  picture("cup_time_result");  // the next stage has begun
  EXPECT_TRUE(shows("Time up! Most cash: " + rival));
  EXPECT_TRUE(match->IsOver() && cup().bracket.find(player())->isOut);
  EXPECT_EQ(player().wallet.vey_value, vey);
}

TEST_F(TheCup, IsWonWithNewLoadoutsForItsLaterStages) {
  const auto fillLoadouts = [this] {
    tap("Receipt_Button");
    pass(0.5);
    fillStages(*this, 2);
    tap("btn_ok");
    pass(0.5);
  };
  const auto& saved = player().state<servers::TournamentLoadouts>().cup;
  tap("Anchor/tournament/Root");
  pass(2);
  fillLoadouts();
  back();
  EXPECT_TRUE(cup().applied.contains(&player()));
  EXPECT_EQ(saved.size(), 2u);
  winMatch(4);
  tap("OK");
  winMatch(3, SCENE_DICE);
  tap("OK");
  go(SCENE_LOBBY);
  cup().moveOn(cup().info.timestampForStageEnd[2] + 30 - servers().clock.now());
  waitFor("your loadouts aren't complete");
  tap("btn_cancel");
  pass(1);
  picture("cup_lobby_between");
  tap("Anchor/tournament/Root");
  pass(2);
  ASSERT_EQ(scene(), SCENE_TOURNAMENT_LOBBY);
  picture("cup_later_loadouts");
  fillLoadouts();
  back();
  EXPECT_EQ(saved.size(), 4u);
  winMatch(2);
  tap("OK");
  winMatch(1);
  picture("cup_final_won");
  tap("OK");

  const auto mails = [this] { return player().state<servers::Mailbox>().mails.size(); };
  const size_t before = mails();
  cup().moveOn(cup().info.timestampForShowResultBegin + 5 - servers().clock.now());
  pass(1);
  EXPECT_EQ(mails(), before + 3);
  tap("Anchor/tournament/Root");
  pass(2);
  ASSERT_EQ(scene(), SCENE_TOURNAMENT_REWARD);
  EXPECT_TRUE(shows(player().userInfo.nickName.str()));
  picture("cup_won");
}

TEST_F(TheCup, ARefusedSearchCanBeRepeated) {
  cup().apply(player());
  moveToStage(4);
  tap("btn_ok");
  servers().refuse<P_CG_AUTO_MATCH>(PACKET_ERROR_CODE::ERROR_AUTO_MATCH);
  tap("Match_Start_Button");
  waitFor("No match could be found.");
  EXPECT_EQ(scene(), SCENE_LOBBY);
  servers().restore();
  waitFor("Your tournament match begins!");
  tap("btn_ok");
  tap("Match_Start_Button");
  waitUntil([this] { return scene() == SCENE_GAME; });
}

TEST_F(TheCup, SearchesAgainAfterAnUnusualRefusal) {
  cup().apply(player());
  moveToStage(4);
  tap("btn_ok");
  servers().refuse<P_CG_AUTO_MATCH>(PACKET_ERROR_CODE::ERROR_UI_LOCKED_FUNCTION);
  tap("Match_Start_Button");
  pass(1);
  servers().restore();
  waitUntil([this] { return scene() == SCENE_GAME; }, 20);
}

TEST_F(TheCup, AnErrorThatMeantSomethingElseCostsNobodyTheirSearch) {
  cup().apply(player());
  cup().apply(servers().signIn("somebody else"));
  moveToStage(4);
  tap("btn_ok");
  tap("Match_Start_Button");
  pass(1);
  servers().replace([](servers::Player& one, const P_CG_AUTO_MATCH& request) {
    if (servers::isSearching(one)) return one.refuse(PACKET_ERROR_CODE::ERROR_AUTO_MATCH);
    servers::searchMatch(one, request.playType, request.mapID);
  });
  player().refuse(PACKET_ERROR_CODE::ERROR_UI_LOCKED_FUNCTION);
  pass(10);
  EXPECT_EQ(scene(), SCENE_TOURNAMENT_ROOM);
  EXPECT_TRUE(servers::isSearching(player()));
}

TEST_F(TheCup, GoesOnSearchingAfterTheServersHaveBrokenItOff) {
  cup().apply(player());
  moveToStage(4);
  tap("btn_ok");
  servers().replace([](servers::Player& to, const P_CG_AUTO_MATCH&) {
    P_GC_MATCHING_NOTICE notice;
    notice.cause = Define::MatchingNoticeCause::MNC_MATCHING_BREAKED;
    to.send(notice);
  });
  tap("Match_Start_Button");
  pass(5);
  servers().restore();
  EXPECT_FALSE(shows("Ready!")) << "the player is ready";
  waitUntil([this] { return scene() == SCENE_GAME; }, 20);
}

TEST_F(TheCup, CallsAgainAfterALostConnection) {
  cup().apply(player());
  cup().apply(servers().signIn("somebody else"));
  moveToStage(4);
  tap("btn_ok");
  tap("Match_Start_Button");
  pass(1);
  servers().cut();
  waitFor("The connection was lost", 20);
  picture("cup_cut");
  tap("btn_ok");
  restart();
  waitFor("Your tournament match begins!", 20);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
  EXPECT_TRUE(canTap("Ready!"));
}

TEST_F(TheCup, AsksWithPausesForATableThatIsRefused) {
  moveToStage(4, 120);
  tap("Anchor/tournament/Root");
  pass(5);
  ASSERT_EQ(scene(), SCENE_TOURNAMENT_MATCH);
  servers().refuse<P_CG_TOURNAMENT_MATCHTABLE_IN_GROUP>(
      PACKET_ERROR_CODE::ERROR_TOURNAMENT_MATCHTABLE_IN_GROUP);
  const auto asked = [this] { return servers().heard<P_CG_TOURNAMENT_MATCHTABLE_IN_GROUP>().size(); };
  const size_t before = asked();
  tap("NextRoundIconRight");
  pass(5);
  picture("cup_table_refused");
  EXPECT_GT(asked(), before + 1);
  EXPECT_LT(asked(), before + 10);
  servers().restore();
  pass(2);
  tap("NextRoundIconRight");
  pass(1);
  EXPECT_TRUE(shows("Round 1, group 2"));
}

struct TheKoreanCup : TheCup {
  TheKoreanCup() {
    account = servers::AccountKind::hoarder;
    language = "kr";
  }
};

TEST_F(TheKoreanCup, FitsItsScreens) {
  tap("Anchor/tournament/Root");
  pass(2);
  tap("btn_infomation");
  picture("cup_kr_calendar");
  tap("btn_close");
  tap("btn_reward");
  picture("cup_kr_rewards");
  tap("btn_close");
  tap("btn_rule");
  picture("cup_kr_rules");
  tap("btn_close");
  tap("Receipt_Button");
  pass(1);
  tap("btn_auto");
  pass(0.5);
  picture("cup_kr_loadouts");
  tap("btn_next");
  pass(0.3);
  tap("btn_auto");
  pass(0.3);
  tap("btn_ok");
  pass(1);
  EXPECT_TRUE(cup().applied.contains(&player()));
  back();
  moveToStage(4);
  tap("btn_ok");
  pass(2);
  picture("cup_kr_room");
}

TEST_F(TheCup, IsWonByWhoWaitsInVain) {
  cup().apply(player());
  cup().apply(servers().signIn("somebody else"));
  moveToStage(4);
  tap("btn_ok");
  tap("Match_Start_Button");
  pass(10);
  EXPECT_EQ(scene(), SCENE_TOURNAMENT_ROOM);
  back();
  EXPECT_TRUE(shows("@match_cancel_popup"));
  tap("Stay");
  pass(Cup::joining - 20);
  waitFor("Your opponent did not come. You win!");
  EXPECT_EQ(cup().bracket.find(player())->stage, 3);
  tap("btn_ok");
  pass(2);
  EXPECT_NE(scene(), SCENE_TOURNAMENT_ROOM);
}

TEST_F(TheCup, CallsAlsoWhoHasNotReadThatTheyHaveWonInVain) {
  cup().apply(player());
  cup().apply(servers().signIn("somebody else"));
  moveToStage(4, Cup::joining - 20);
  tap("btn_ok");
  tap("Match_Start_Button");
  waitFor("You win!", 30);
  pass(20);
  picture("cup_unread_win");
  EXPECT_TRUE(shows("You win!"));
  moveToStage(3, 5);
  waitFor("Your tournament match begins!");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
  pass(3);
  EXPECT_FALSE(shows("You win!")) << "it would be taken for the end of the next match";
  EXPECT_TRUE(canTap("Match_Start_Button"));
}

TEST_F(TheCup, CallsWhoHasWonAlsoWhileNobodyTellsTheirStage) {
  cup().apply(player());
  cup().apply(servers().signIn("somebody else"));
  moveToStage(4, Cup::joining - 20);
  servers().delay<P_CG_TOURNAMENT_PLAYER_INFO>(servers::Servers::forever);
  tap("btn_ok");
  tap("Match_Start_Button");
  waitFor("You win!", 30);
  tap("btn_ok");
  pass(2);
  winMatch(3);
  tap("OK");
  moveToStage(2);
  waitFor("Your tournament match begins!");
}

TEST_F(TheCup, CallsToTheFirstMatchAlsoWhileNobodyTellsWhoHasAPlace) {
  cup().apply(player());
  NetworkProcess::Send_CG_TOURNAMENT_PLAYER_INFO();
  pass(1);
  servers().delay<P_CG_TOURNAMENT_PLAYER_INFO>(servers::Servers::forever);
  moveToStage(4, -30);
  pass(40);
  tap("btn_ok");
  tap("Match_Start_Button");
  waitUntil([this] { return scene() == SCENE_GAME; });
}

TEST_F(TheCup, KeepsWhoseOpponentHasClosedTheirAccountInTheRoom) {
  cup().apply(player());
  servers::Player& rival = servers().signIn("somebody else");
  cup().apply(rival);
  moveToStage(4);
  waitFor("Your tournament match begins!");
  rival.kind = servers::AccountKind::noUser;
  tap("btn_ok");
  pass(2);
  picture("cup_closed_account");
  EXPECT_TRUE(shows(rival.userInfo.nickName.str()));
  tap("Match_Start_Button");
  waitFor("Your opponent did not come. You win!", Cup::joining);
}

TEST_F(TheCup, KeepsNobodyAtAResultWhoseOpponentIsNotTold) {
  cup().apply(player());
  moveToStage(4);
  tap("btn_ok");
  tap("Match_Start_Button");
  waitUntil([this] { return scene() == SCENE_GAME; });
  pass(5);
  servers::HostedMatch::of(player())->leave(*cup().rivalOf(player()));
  servers().refuse<P_CG_USER_DETAIL_INFO>(PACKET_ERROR_CODE::ERROR_USER_DETAIL_INFO);
  confirmResult(*this);
  pass(3);
  EXPECT_TRUE(sees("User1/pivot/WinnerObj/Win_Img"));
  waitUntil([this] { return scene() == SCENE_LOBBY; }, 20);
}

TEST_F(TheCup, TellsWhoHasWonInVainNothingOfTheTimeToJoin) {
  cup().apply(player());
  cup().apply(servers().signIn("somebody else"));
  moveToStage(4, Cup::joining - 10);
  tap("btn_ok");
  tap("Match_Start_Button");
  pass(1);
  servers().delay<P_CG_TOURNAMENT_MATCHTABLE_IN_GROUP>(12);
  cup().bracket.win(*cup().bracket.find(player()));
  P_GC_TOURNAMENT_NOTICE_DEFAULT_WIN won;
  won.haveDefaultWin = true;
  player().send(won);
  waitFor("You win!");
  tap("btn_ok");
  pass(9);
  EXPECT_FALSE(shows("The time to join your match is over."));
  waitUntil([this] { return scene() != SCENE_TOURNAMENT_ROOM; });
}

TEST_F(TheCup, LetsWhoSearchesGoAlsoIfNobodyTellsThatItIsDecided) {
  cup().apply(player());
  cup().apply(servers().signIn("somebody else"));
  moveToStage(4, Cup::joining - 10);
  tap("btn_ok");
  servers().delay<P_CG_AUTO_MATCH>(servers::Servers::forever);
  tap("Match_Start_Button");
  cup().bracket.win(*cup().bracket.find(player()));
  pass(2);
  waitFor("You win!", 50);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
}

TEST_F(TheCup, CallsNobodyToAMatchThatIsWonAlready) {
  cup().apply(player());
  moveToStage(4);
  waitFor("Your tournament match begins!");
  cup().bracket.win(*cup().bracket.find(player()));
  P_GC_TOURNAMENT_NOTICE_DEFAULT_WIN won;
  won.haveDefaultWin = true;
  player().send(won);
  waitFor("You win!");
  picture("cup_won_before_the_room");
  EXPECT_FALSE(shows("Your tournament match begins!"));
}

TEST_F(TheCup, TellsWhoseSearchTheServersHaveLostThatTheTimeIsOver) {
  cup().apply(player());
  moveToStage(4, Cup::joining - 20);
  tap("btn_ok");
  servers().delay<P_CG_AUTO_MATCH>(servers::Servers::forever);
  tap("Match_Start_Button");
  waitFor("The time to join your match is over.", 30);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
}

TEST_F(TheCup, IsLostByWhoDoesNotCome) {
  cup().apply(player());
  moveToStage(4);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
  moveToStage(4, Cup::joining + 1);
  EXPECT_TRUE(cup().bracket.find(player())->isOut);
  EXPECT_EQ(tournaments().tournamentInfo._tournamentPlayInfo->matchResult,
            Define::TOURNAMENT_MATCH_RESULT::TMR_LOSE);
}

TEST_F(TheCup, IsPlayedWithWhatIsWornIfTheLoadoutHasLostItsDice) {
  USER_TOURNAMENT_EQUIP_INFO old;
  old.stage = 4;
  old.characterSeq = player().equip.character.seq;
  old.diceSeq = 987'654'321;
  std::ranges::transform(player().equip.skillList.skillList, old.skillcardSeq.begin(), &USER_ITEM_SKILL::seq);
  player().state<servers::TournamentLoadouts>().cup[old.stage] = old;
  cup().apply(player());
  moveToStage(4);
  tap("btn_ok");
  tap("Match_Start_Button");
  waitUntil([this] { return scene() == SCENE_GAME; });
  for (const auto& seat : servers::HostedMatch::of(player())->seats())
    if (seat.id == player().id) EXPECT_EQ(seat.diceId, player().equip.dice.iteminfo_dice_ID);
}

TEST_F(TheCup, ShowsWhoHasLostAlsoBeforeTheServersHaveBookedIt) {
  cup().apply(player());
  moveToStage(4);
  tap("btn_ok");
  tap("Match_Start_Button");
  waitUntil([this] { return scene() == SCENE_GAME; });
  pass(5);
  servers().replace([table = cup().group(1)](servers::Player& to,
                                             const P_CG_TOURNAMENT_MATCHTABLE_IN_GROUP&) { to.send(table); });
  servers().replace([entry = cup().entryOf(player())](
                        servers::Player& to, const P_CG_TOURNAMENT_PLAYER_INFO&) { to.send(entry); });
  servers::HostedMatch::of(player())->GiveUp(player().id);
  confirmResult(*this);
  pass(3);
  EXPECT_TRUE(sees("User1/pivot/WinnerObj/Lose_Img") && !sees("User1/pivot/WinnerObj/Win_Img"));
}

TEST_F(TheCup, TellsADefeatAlsoOnceTheNextRoundHasBegun) {
  cup().apply(player());
  moveToStage(4);
  tap("btn_ok");
  tap("Match_Start_Button");
  waitUntil([this] { return scene() == SCENE_GAME; });
  pass(5);
  servers::HostedMatch::of(player())->GiveUp(player().id);
  pass(2);
  moveToStage(3, 5);
  confirmResult(*this);
  pass(3);
  picture("cup_late_defeat");
  ASSERT_EQ(scene(), SCENE_TOURNAMENT_ROOM);
  EXPECT_TRUE(sees("User1/pivot/WinnerObj/Lose_Img"));
  EXPECT_FALSE(sees("Match_Start_Button"));
}

TEST_F(TheCup, ShowsItsWinner) {
  constexpr int firstMade = 20;  // of the other people who take part
  for (int number = firstMade; number < firstMade + Cup::players; ++number)
    servers().person(number).equip.decoEquipInfo.ids[Define::DECO_TYPE::PIN_BUTTON - 1] = 3;
  cup().moveOn(cup().info.timestampForShowResultBegin + 5 - servers().clock.now());
  pass(1);
  tap("Anchor/tournament/Root");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_REWARD; });
  pass(2);
  picture("cup_winner");
  ASSERT_TRUE(::cup().winner);
  EXPECT_TRUE(shows(::cup().winner->nickName.str()) && sees("PI_profile/pin_button"));
  const auto character = [this] {
    return the("player_01/char_pivot").inChildren<GUICharacterLargePrefab>()->_charID;
  };
  const servers::Player& winner = *servers().find(::cup().winner->accountSeq);
  EXPECT_EQ(character(), winner.equip.character.iteminfo_char_ID);
  P_GC_TOURNAMENT_GET_CHARACTER_INFO finalists;
  finalists.leftCharacterID = 1;
  finalists.rightAccountSeq = winner.id;
  finalists.rightCharacterID = 2;
  player().send(finalists);
  pass(0.2);
  EXPECT_EQ(character(), 2);
}

TEST_F(TheCup, ALateWinnerTakesNobodyOutOfAMatch) {
  cup().moveOn(cup().info.timestampForShowResultBegin + 5 - servers().clock.now());
  pass(1);
  servers().delay<P_CG_TOURNAMENT_WINNER>(8);
  tap("Anchor/tournament/Root");
  pass(0.5);
  NetworkProcess::Send_CG_SINGLE_MATCH(Define::PLAY_TYPE::PLAY_TYPE_AI_2, 1, -1, 1);
  waitUntil([this] { return scene() == SCENE_GAME; }, 7);
  pass(15);
  EXPECT_TRUE(::cup().winner);
  EXPECT_EQ(scene(), SCENE_GAME);
}

TEST_F(TheCup, StandsWhereItIsAfterALogin) {
  cup().apply(player());
  const P_GC_TOURNAMENT_INFO& info = cup().info;
  const std::pair<int64_t, const char*> phases[] = {{info.timestampForRegistrationBegin + 100, "Loadouts"},
                                                    {info.timestampForStageBegin[3] + 20, "Your match!"},
                                                    {info.timestampForStageBegin[3] + 120, "Watch"},
                                                    {info.timestampForDoingMatchEnd + 5, "Bracket"},
                                                    {info.timestampForShowResultBegin + 5, "The winner"}};
  const int64_t begin = info.timestampForRegistrationBegin;
  for (const auto& [time, state] : phases) {
    const int64_t since = time - begin;  // `moveOn` shifts the whole plan, but not its parts
    cup().moveOn(since - (servers().clock.now() - cup().info.timestampForRegistrationBegin));
    restart();
    tournamentLobby()._isTournamentAnimation = true;
    marksChanged()();
    waitFor(state);
  }
}

TEST_F(TheCup, IsCalledOff) {
  USER_TOURNAMENT_EQUIP_INFO loadout;
  loadout.characterSeq = 11;
  tournamentItemBan().SetUserTournamentEquipInfos(TournamentItemBan::Tournament, {&loadout, 1});
  go(SCENE_TOURNAMENT_LOBBY);
  EXPECT_TRUE(tournamentItemBan().IsLock(TournamentItem::Character, 11));
  cup().cancel();
  pass(1);
  EXPECT_FALSE(tournamentItemBan().IsLock(TournamentItem::Character, 11));
  EXPECT_TRUE(shows("Park Cup\nThe tournament has been cancelled."));
  tap("btn_ok");
  EXPECT_EQ(scene(), SCENE_LOBBY);
  EXPECT_FALSE(sees("Anchor/tournament/Root"));
}

TEST(TournamentTimes, GoByTheClockOfTheDevice) {
  const KoreanZone zone;
  EXPECT_EQ(matchTimeText(0), "1970-01-01 09:00");
}

TEST_F(TheCup, ItsBracketLeadsToTheMatchFromBehindAWindow) {
  cup().apply(player());
  moveToStage(4, -5);
  go(SCENE_TOURNAMENT_MATCH);
  tap("bnt_tab_Rule");
  ASSERT_EQ(popups(), 1);
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; }, 30);
  EXPECT_EQ(popups(), 0);
}

TEST_F(TheCup, ItsRoomIsNotCoveredByTheChat) {
  cup().apply(player());
  moveToStage(4, -5);
  go(SCENE_TOURNAMENT_MATCH);
  tap("btn_chat");
  picture("cup_chat");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; }, 30);
  pass(1);
  picture("cup_room_after_chat");
  EXPECT_TRUE(canTap("Match_Start_Button"));
}

TEST_F(TheCup, ItsRegistrationEndsBehindAWindow) {
  cup().moveOn(cup().info.timestampForDoingMatchBegin - 5 - servers().clock.now());
  pass(1);
  go(SCENE_TOURNAMENT_LOBBY);
  pass(1);
  tap("btn_rule");
  waitUntil([this] { return scene() == SCENE_LOBBY; }, 30);
}

}  // namespace
