// The team tag match as a player goes through it, from the lobby to its rewards.
#include "servers/team_tag.h"

#include "app/game_global.h"
#include "app/tournament_state.h"
#include "core/time_manager.h"
#include "items/owned/inventory.h"
#include "items/owned/mailbox.h"
#include "match/core/ingame_main.h"
#include "net/messages/team_tag.h"
#include "servers/mailbox.h"
#include "servers/match/hosted_match.h"
#include "testing/playing.h"
#include "testing/sight.h"
#include "testing/whole_start.h"
#include "text/text_of.h"
#include "tournament/shared/test_result.h"
#include "tournament/team_tag/team_tag_state.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using servers::TeamTag;
using Player = servers::Player;

struct TeamTagMatch : Playing {
  TeamTag& teamTag() { return servers().state<TeamTag>(); }
  TeamTag::Group& group() { return *teamTag().groupOf(player()); }
  void moveTo(int64_t time) {
    teamTag().moveTo(time);
    pass(5);
  }
  void meet() {  // the group is formed, and its first game can be joined
    teamTag().apply(player());
    moveTo(teamTag().day()._matchStartTime + 5);
  }
  // Otherwise the player is the first of the team.
  void letMateBegin() { std::swap(group().players[0], group().players[1]); }
  void watchOthers() {
    moveTo(teamTag().day()._matchStartTime + TeamTag::waiting + 10);
    tap("AnchorTopLeft_Wide/teamtag");
    waitUntil([this] { return scene() == SCENE_TEAM_TAG_MATCH_OBSERVE; });
    tap("btn_observer/on");
    waitUntil([this] { return scene() == SCENE_GAME; });
  }
};

TEST_F(TeamTagMatch, IsAppliedForWithALoadout) {
  pass(3);
  picture("tag_lobby");
  const int64_t gold = player().wallet.gold_value;
  tap("AnchorTopLeft_Wide/teamtag");
  ASSERT_EQ(scene(), SCENE_TEAM_TAG_READY);
  pass(1);
  picture("tag_ready");
  tap("btn_rule");
  picture("tag_rules");
  tap("btn_close");
  tap("btn_schedule");
  picture("tag_schedule");
  tap("btn_close");
  tap("btn_ranking");
  pass(1);
  picture("tag_ranking");
  tap("btn_reward_view");
  picture("tag_rewards");
  back();
  back();

  tap("btn_apply");
  pass(0.5);
  tap("btn_ok");
  EXPECT_TRUE(servers().heard<P_CG_TEAM_TAG_TOURNAMENT_APPLY>().empty()) << "the loadout is not complete";
  tap("btn_ok");
  pass(0.5);
  picture("tag_loadout");
  tap("btn_ok");
  pass(1);
  EXPECT_LT(player().wallet.gold_value, gold);
  EXPECT_EQ(global().WalletInfo.gold_value, player().wallet.gold_value);
  EXPECT_EQ(servers().heard<P_CG_TEAM_TAG_TOURNAMENT_EQUIP>().size(), 1u);
  EXPECT_TRUE(canTap("btn_preset"));
  picture("tag_applied");
  tap("btn_preset");
  pass(0.5);
  tap("btn_ok");
  pass(0.5);
  EXPECT_EQ(servers().heard<P_CG_TEAM_TAG_TOURNAMENT_APPLY>().size(), 1u);
}

TEST_F(TeamTagMatch, TellsWhoIsTooLateWithTheLoadout) {
  pass(3);
  tap("AnchorTopLeft_Wide/teamtag");
  pass(1);
  tap("btn_apply");
  pass(0.5);
  const int64_t end = teamTag().day()._registEndTime + ::teamTag::delay - 3;
  servers().clock.set(end);
  TimeManager::SetUTCStandard(end);
  waitFor("Registration is over.");
  picture("tag_too_late");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
}

TEST_F(TeamTagMatch, TakesOnlyWhatThePlayerHasAndKeeps) {
  constexpr int64_t sold = 987'654'321;
  player().state<TeamTag::Entry>().equip.skillcardSeq.fill(sold);
  ASSERT_FALSE(inventory()._lstGoods.empty());
  for (const auto& goods : inventory()._lstGoods) goods->_userItemGoods.limittime = now() + 3600;
  pass(3);
  tap("AnchorTopLeft_Wide/teamtag");
  pass(1);
  tap("btn_apply");
  pass(0.5);
  tap("btn_auto");
  tap("btn_ok");
  pass(1);
  const auto saved = servers().heard<P_CG_TEAM_TAG_TOURNAMENT_EQUIP>();
  ASSERT_EQ(saved.size(), 1u);
  EXPECT_EQ(std::ranges::count(saved[0]._equipInfo.skillcardSeq, sold), 0);
  EXPECT_LT(std::ranges::max(saved[0]._equipInfo.goodsSeq), 1) << "they would be gone before the last day";
}

TEST_F(TeamTagMatch, LeadsFromTheLoadoutOverTheGameToTheResult) {
  pass(3);
  tap("AnchorTopLeft_Wide/teamtag");
  pass(1);
  tap("btn_apply");
  pass(0.5);
  tap("btn_auto");
  tap("btn_ok");
  pass(1);
  back();
  const int64_t character = player().state<TeamTag::Entry>().equip.characterSeq;
  moveTo(teamTag().day()._matchStartTime + 5);
  waitFor("Your team's match begins!");
  picture("tag_called");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_MATCH; });
  pass(6);
  picture("tag_match");
  waitUntil([this] { return scene() == SCENE_GAME; }, 90);
  EXPECT_FALSE(global().isTeamTagObserver);
  pass(10);
  picture("tag_game");
  const GameUser& own = *global().Users[0];
  EXPECT_EQ(own._equipInfo->character.seq, character);
  Player* rival = group().players[group().current(1)];
  servers::HostedMatch::of(player())->leave(*rival);
  waitUntil([this] { return group().defeated[3]; });
  confirmResult(*this);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  waitFor("Your team's match begins!");  // the next of the other team
  group().defeated = {false, false, false, true, true, true};
  tap("btn_ok");  // too late
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_RESULT; });
  pass(1);
  picture("tag_result_won");
  EXPECT_TRUE(shows("Blue wins!"));
}

TEST_F(TeamTagMatch, ShowsTheGamesOfTheOthersInTheTeam) {
  meet();
  letMateBegin();
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_MATCH; });
  waitUntil([this] { return scene() == SCENE_GAME; }, 90);
  EXPECT_TRUE(global().isTeamTagObserver);
  pass(20);
  picture("tag_team_mate");
  EXPECT_TRUE(shows(std::string(group().players[0]->userInfo.nickName.view())));
  servers::HostedMatch::of(*group().players[0])->leave(*group().players[3]);
  waitUntil([this] { return scene() == SCENE_LOBBY; }, 60);
  EXPECT_FALSE(global().isTeamTagObserver);
}

TEST_F(TeamTagMatch, ShowsWhoComesAndWhoThrowsFirst) {
  meet();
  Player& mate = servers().signIn("mate");
  group().players[1] = &mate;
  group().redBegins = true;
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_MATCH; });
  const auto isThere = [] { return global()._teamTagGroupInfo._players[1]._playerState > 0; };
  pass(5);
  picture("tag_red_begins");
  EXPECT_FALSE(isThere());
  teamTag().join(group(), mate);
  pass(1);
  EXPECT_TRUE(isThere());
  teamTag().leave(mate);
  pass(1);
  EXPECT_FALSE(isThere());
  waitUntil([this] { return scene() == SCENE_GAME; }, 90);
  EXPECT_EQ(servers::HostedMatch::of(player())->CurrentPlayerID(), group().players[3]->id);
}

TEST_F(TeamTagMatch, LetsWhoWatchesBeInTimeForTheirOwnGame) {
  meet();
  letMateBegin();
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_GAME; }, 90);
  pass(200);  // the computer plays faster than it is shown
  servers::HostedMatch::of(*group().players[0])->leave(*group().players[0]);
  waitFor("Your team's match begins!", TeamTag::waiting - 15);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_GAME; }, 90);
  EXPECT_FALSE(global().isTeamTagObserver);
}

TEST_F(TeamTagMatch, WaitsNotForASlowServiceToJoinAGame) {
  meet();
  servers().delay<P_CG_TEAM_TAG_TOURNAMENT_GROUP_INFO>(25);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_MATCH; }, 10);
  waitUntil([this] { return scene() == SCENE_GAME; }, 90);
  EXPECT_FALSE(global().isTeamTagObserver);
}

TEST_F(TeamTagMatch, TellsTheWholeTeamThatAGameIsNotPlayed) {
  meet();
  letMateBegin();
  group().players[3] = &servers().signIn("absent");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_MATCH; });
  waitFor("One of the players did not come", 90);
  picture("tag_not_played");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  waitFor("Your team's match begins!");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_MATCH; });
  EXPECT_TRUE(shows("Game 2"));
  moveTo(teamTag().day()._matchEndTime + 5);
  waitFor("Your team has ", 90);
  tap("btn_ok");
  waitFor("The matches of the day are over");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
}

TEST_F(TeamTagMatch, CallsWhoWaitsForADayThatIsMovedAgain) {
  meet();
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_MATCH; });
  pass(1);
  moveTo(teamTag().day()._matchStartTime - 40);
  waitFor("@tournament_put_off");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  waitFor("Your team's match begins!", 60);
}

struct LateTeams : TeamTagMatch {
  // The player is in none of the groups yet, and is shown the first.
  void applyAndWait(double seconds) {
    teamTag().apply(player());
    pass(3);
    teamTag().moveTo(teamTag().day()._matchStartTime - 2);
    waitUntil([this] { return !teamTag().groups.empty(); });
    first = teamTag().groups[0];
    std::ranges::replace(teamTag().groups[0].players, &player(), &servers().person(389));
    player().state<TeamTag::Entry>().info._groupId = -1;
    for (double passed = 0; passed < seconds; ++passed) {
      pass(1);
      EXPECT_FALSE(shows("Your team's match begins!")) << "it is the others' match";
    }
  }
  TeamTag::Group first;
};

TEST_F(LateTeams, CallTheirPlayerAllTheSame) {
  applyAndWait(25);
  first.id = 2;
  teamTag().groups.push_back(first);
  player().state<TeamTag::Entry>().info._groupId = 2;
  waitFor("Your team's match begins!", 30);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_MATCH; });
}

TEST_F(LateTeams, TellOnceThatThereWasNoPlace) {
  applyAndWait(TeamTag::waiting);
  waitFor("This time there was no place for you.", 60);
  picture("tag_no_place");
  tap("btn_ok");
  restart();
  pass(60);
  EXPECT_EQ(popups(), 0);
  tap("AnchorTopLeft_Wide/teamtag");
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_MATCH_OBSERVE; });
}

TEST_F(TeamTagMatch, TellsWhoHasLostTheirGameOnlyOnce) {
  meet();
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_GAME; }, 90);
  pass(5);
  servers::HostedMatch::of(player())->GiveUp(player().id);
  waitUntil([this] { return scene() == SCENE_LOBBY; }, 60);
  pass(25);
  EXPECT_EQ(popups(), 0) << "its result has told it";
}

TEST_F(TeamTagMatch, TellsWhoMissesTheirGameInEachSeason) {
  for (int season = 1; season <= 2; ++season) {
    meet();
    waitFor("Your team's match begins!");
    tap("btn_cancel");
    waitFor("Your own game of the team match is lost.", 90);
    tap("btn_ok");
    servers().clock.set(servers().clock.now() + 30 * TimeManager::DAY_SEC);
    for (const int day : {1, 0}) teamTag().moveTo(teamTag().info._matchTimeInfos[day]._registStartTime + 10);
    restart();
    pass(5);
    while (popups() > 0) {
      back();
      pass(1);
    }  // the news of another day
  }
}

TEST_F(TeamTagMatch, IsOnlyWatchedByWhoHasMissedTheirGame) {
  meet();
  waitFor("Your team's match begins!");
  tap("btn_cancel");
  waitUntil([this] { return group().defeated[0]; }, TeamTag::waiting);
  tap("AnchorTopLeft_Wide/teamtag");
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_MATCH_OBSERVE; });
}

TEST_F(TeamTagMatch, TellsOfNoEarlierGameBeforeTheNextOne) {
  meet();
  group().players[3] = &servers().signIn("absent");
  tap("btn_ok");
  waitFor("You win!", 90);
  waitUntil([this] { return scene() == SCENE_LOBBY; }, 15);
  waitFor("Your team's match begins!");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_MATCH; });
  pass(2);
  EXPECT_FALSE(shows("You win!")) << "it would be taken for the end of this game";
}

TEST_F(TeamTagMatch, IsLeftForTheLobbyAlsoByWhoHasSeenACupsBracket) {
  cup().info.emplace();
  cup().matchTableInGroup.emplace();
  watchOthers();
  waitFor("You are watching");
  pass(2);
  world().findComponent<ingame_main>()->OnExit(false);
  waitUntil([this] { return scene() != SCENE_GAME; });
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

TEST_F(TeamTagMatch, CanBeJoinedWithoutTheTeamsRoom) {
  meet();
  letMateBegin();
  waitUntil([this] { return group().isPlaying; }, 90);
  NetworkProcess::Send_CG_JOIN_DIRECT_ROOM();
  waitUntil([this] { return scene() == SCENE_GAME; });
  EXPECT_TRUE(global().isTeamTagObserver);
  pass(20);
  picture("tag_direct");
  EXPECT_TRUE(shows(std::string(group().players[0]->userInfo.nickName.view())));
}

TEST_F(TeamTagMatch, SeatsThePlayersOfADirectRoomWithoutGaps) {
  P_GC_JOIN_DIRECT_ROOM room;
  room.roomInfo.mapID = 1;
  room.roomInfo.maxUserCount = 3;
  room.startMoney = 70;
  for (size_t seat = 0; seat < room.playInfo.size(); ++seat) {
    room.playInfo[seat]._slotIndex = seat == 2 ? -1 : static_cast<int32_t>(seat);
    room.userInfo[seat] = servers().person(static_cast<int>(seat)).userInfo;
    room.equipInfo[seat] = servers().person(static_cast<int>(seat)).equip;
  }
  room.userInfo[3] = player().userInfo;
  player().send(room);
  pass(0.1);
  ASSERT_EQ(global().Users.size(), 3u);
  EXPECT_EQ(global().Users[1]->_userInfo->accountSeq, room.userInfo[1].accountSeq);
  EXPECT_EQ(global().Users[2]->_userInfo->accountSeq, player().id);
  EXPECT_EQ(global().RoomInfo.roomGameStart, 70);
  EXPECT_FALSE(global().isTeamTagObserver);
  waitUntil([this] { return scene() == SCENE_GAME; });
}

TEST_F(TeamTagMatch, ThatNobodyCanPlayLeadsToTheLobby) {
  expectError("named twice");
  meet();
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_MATCH; });
  P_GC_TEAM_TAG_GAME_START start;
  start.roomInfo.mapID = 1;
  start.roomInfo.maxUserCount = 2;
  start.playInfo[2]._slotIndex = start.playInfo[3]._slotIndex = -1;
  start.playInfo[0]._slotIndex = start.playInfo[1]._slotIndex = 1;
  start.userInfo[1] = player().userInfo;
  player().send(start);
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  waitFor("The match could not be started. Please try again.");
  EXPECT_TRUE(global().Users.empty());
}

TEST_F(TeamTagMatch, AnApplicationIsPaidWhereverItsReplyComes) {
  pass(2);
  P_GC_TEAM_TAG_TOURNAMENT_APPLY reply;
  reply._result = true;
  reply._walletInfo = player().wallet;
  reply._walletInfo.gold_value = 10;
  player().send(reply);
  pass(0.5);
  EXPECT_EQ(global().WalletInfo.gold_value, 10);
  EXPECT_TRUE(global()._teamTagUserInfo._applyed);
}

TEST_F(TeamTagMatch, OffersGoldToWhoLacksTheFee) {
  pass(3);
  tap("AnchorTopLeft_Wide/teamtag");
  pass(1);
  const int64_t gold = std::exchange(global().ownRecords().WalletInfo.gold_value, 10);
  tap("btn_apply");
  pass(0.5);
  tap("btn_auto");
  tap("btn_ok");
  pass(0.5);
  picture("tag_fee_lacks");
  EXPECT_TRUE(shows("@r_low_gold"));
  EXPECT_TRUE(servers().heard<P_CG_TEAM_TAG_TOURNAMENT_APPLY>().empty());
  tap("btn_cancel");
  global().ownRecords().WalletInfo.gold_value = gold;
  tap("btn_ok");
  pass(0.5);
  EXPECT_EQ(servers().heard<P_CG_TEAM_TAG_TOURNAMENT_APPLY>().size(), 1u);
}

TEST_F(TeamTagMatch, TellsWhoIsRefusedThatTheyCanNotEnter) {
  player().wallet.gold_value = 10;  // fewer than the game knows
  pass(3);
  tap("AnchorTopLeft_Wide/teamtag");
  pass(1);
  global().ownRecords().WalletInfo.gold_value = 5000;
  tap("btn_apply");
  pass(0.5);
  tap("btn_auto");
  tap("btn_ok");
  waitFor("@cannot_apply_tt_alert_desc");
  picture("tag_refused");
  EXPECT_TRUE(canTap("btn_apply"));
}

TEST_F(TeamTagMatch, LetsGoOfWhoCanNotJoinTheTeam) {
  meet();
  servers().refuse<P_CG_JOIN_TEAM_TAG_ROOM>(PACKET_ERROR_CODE::ERROR_TEAM_TAG_TOURNAMENT_JOIN);
  tap("btn_ok");
  waitUntil([this] { return !servers().heard<P_CG_JOIN_TEAM_TAG_ROOM>().empty(); });
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  EXPECT_TRUE(sees("Play"));
}

TEST_F(TeamTagMatch, CanBeWatchedByWhoDoesNotPlay) {
  moveTo(teamTag().day()._matchStartTime + TeamTag::waiting + 10);
  tap("AnchorTopLeft_Wide/teamtag");
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_MATCH_OBSERVE; });
  pass(1);
  picture("tag_observe");
  tap("btn_refresh/on");
  EXPECT_FALSE(canTap("btn_refresh/on"));
  tap("btn_observer/on");
  waitUntil([this] { return scene() == SCENE_GAME; });
  EXPECT_TRUE(global().isObserverMode);
}

TEST_F(TeamTagMatch, IsNotTakenForARoundOfTheCup) {
  cup().info = P_GC_TOURNAMENT_INFO();
  watchOthers();
  pass(20);
  EXPECT_FALSE(shows("You are watching round") || shows("You are watching the final"));
}

TEST_F(TeamTagMatch, ShowsItsResultOverAnOpenCardOfAPlayer) {
  watchOthers();
  pass(20);
  tap("HUD_01/main/bg_moneyinfo");
  ASSERT_TRUE(sees("INGAME_POPUP_PLAYER_INFO_NEW"));
  const auto watched = std::ranges::find(teamTag().groups, global().RoomInfo.roomID, &TeamTag::Group::room);
  ASSERT_NE(watched, teamTag().groups.end());
  Player* const loser = watched->players[watched->current(1)];
  servers::HostedMatch::of(*loser)->leave(*loser);
  waitFor("Winner", 30);
  pass(1);
  picture("tag_watched_result");
  EXPECT_FALSE(sees("INGAME_POPUP_PLAYER_INFO_NEW"));
  tapAt({640, 60});
  waitUntil([this] { return scene() != SCENE_GAME; });
}

TEST_F(TeamTagMatch, IsAskedAboutOnceWhenItsGameShouldHaveBegun) {
  moveTo(teamTag().day()._matchStartTime + TeamTag::waiting - 5);
  tap("AnchorTopLeft_Wide/teamtag");
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_MATCH_OBSERVE; });
  EXPECT_FALSE(canTap("btn_observer/on"));
  waitUntil([this] { return canTap("btn_observer/on"); }, 20);
  pass(3);
  EXPECT_EQ(std::ranges::count(servers().heard<P_CG_TEAM_TAG_TOURNAMENT_GROUP_INFO>(),
                               Define::TEAM_TAG_REQUEST_TYPE::OUTSIDE_OBSEVER,
                               &P_CG_TEAM_TAG_TOURNAMENT_GROUP_INFO::_flag),
            1);
}

TEST_F(TeamTagMatch, LeavesThePlayerTheScreenWhileItAsksForTheNextGame) {
  meet();
  letMateBegin();
  waitFor("Your team's match begins!");
  tap("btn_cancel");
  servers().delay<P_CG_TEAM_TAG_TOURNAMENT_GROUP_INFO>(8);
  const auto asked = [this] { return servers().heard<P_CG_TEAM_TAG_TOURNAMENT_GROUP_INFO>().size(); };
  const size_t before = asked();
  waitUntil([&] { return asked() > before; }, 120);
  pass(1);
  EXPECT_FALSE(global().IsLockPacket());
  tap("btn_menu");
  pass(0.5);
  NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_REWARD();
  pass(0.5);
  EXPECT_TRUE(global().IsLockPacket())
      << "the player's own request waits behind it, and must not be sent twice";
}

TEST_F(TeamTagMatch, ThatWasLeftBeforeItsGameIsForgotten) {
  meet();
  letMateBegin();
  tap("btn_ok");
  waitUntil([] { return global().isTeamTagObserver; }, 90);
  player().send(P_GC_TEAM_TAG_TOURNAMENT_NOTICE_DEFAULT_WIN());
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  EXPECT_FALSE(global().isTeamTagObserver) << "the next match would only be watched";
  P_GC_TEAM_TAG_GAME_START late;
  late.roomInfo.maxUserCount = 2;
  player().send(late);
  pass(1);
  EXPECT_FALSE(global().isTeamTagObserver);
}

TEST_F(TeamTagMatch, IsWonWithoutTheOpponentAndShowsItsResult) {
  meet();
  group().defeated = {false, true, true, true, true, false};
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_MATCH; });
  pass(3);
  player().send(P_GC_TEAM_TAG_TOURNAMENT_NOTICE_DEFAULT_WIN());
  waitFor("Your opponent did not come. You win!");
  group().defeated[5] = true;
  waitUntil([this] { return scene() == SCENE_LOBBY; }, 15);
  waitFor("You win!");
  tap("btn_ok");  // nobody has read it before
  moveTo(teamTag().day()._matchEndTime + 10);
  waitFor("See the result");
  waitFor("Your team has won today's match!");
  picture("tag_won");
  tap("btn_ok");
  tap("AnchorTopLeft_Wide/teamtag");
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_RESULT; });
  pass(1);
  picture("tag_result");
  EXPECT_TRUE(shows("Blue wins!"));
  back();
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

// The time may be up before one of the teams is out.
TEST_F(TeamTagMatch, TellsHowTheDayHasEndedForTheTeam) {
  struct Case {
    int lost, won;  // games, with the player's own
    const char* told;
  };
  for (const auto [lost, won, told] :
       {Case{1, 0, "tt_team_lost"}, {1, 1, "tt_team_draw"}, {1, 2, "tt_team_won"}}) {
    const auto today = &teamTag().day() - teamTag().info._matchTimeInfos.data();
    meet();
    group().defeated = {lost > 0, lost > 1, false, won > 0, won > 1, false};
    moveTo(teamTag().day()._matchEndTime + 1);
    waitFor(text::of(told));
    picture(told);
    tap("btn_ok");
    pass(20);
    EXPECT_EQ(popups(), 0);
    moveTo(teamTag().info._matchTimeInfos[today + 1]._registStartTime + 10);
  }
}

TEST_F(TeamTagMatch, RanksThePlayerBehindOthersWithAsManyPoints) {
  player().state<TeamTag::Entry>().info._score = 30;
  pass(3);
  tap("AnchorTopLeft_Wide/teamtag");
  pass(1);
  tap("btn_ranking");
  pass(1);
  picture("tag_ranked");
  EXPECT_EQ(textOf({"lb_rank", player().userInfo.nickName.str()}), "5");
}

TEST_F(TeamTagMatch, PaysForItsPoints) {
  player().state<TeamTag::Entry>().info._score = 7;
  player().state<TeamTag::Entry>().info._winCount = 7;
  player().state<TeamTag::Entry>().info._loseCount = 1;
  moveTo(teamTag().info._teamTagTournament._rewardStartTime + 10);
  waitFor("Get your reward!");
  const auto mails = [this] { return player().state<servers::Mailbox>().mails.size(); };
  const size_t before = mails();
  tap("AnchorTopLeft_Wide/teamtag");
  pass(0.5);
  picture("tag_season_reward");
  EXPECT_EQ(mails(), before + 2) << "gold and diamonds";
  EXPECT_EQ(mailbox().GetMaliAllLastSeq(), player().state<servers::Mailbox>().mails.back().seq);
  EXPECT_EQ(textOf("Label_Scores"), "7");
  EXPECT_TRUE(shows("88% won"));
  tap("btn_ok");
  pass(1);
  EXPECT_FALSE(sees("AnchorTopLeft_Wide/teamtag"));
  moveTo(teamTag().info._teamTagTournament._rewardEndTime);
  waitUntil([this] { return canTap("AnchorTopLeft_Wide/teamtag"); });  // the next one takes applications
  picture("tag_next_season");
  EXPECT_TRUE(teamTag().apply(player()));
}

TEST_F(TeamTagMatch, PaysWhereverThePlayerIs) {
  player().state<TeamTag::Entry>().info._score = 7;
  moveTo(teamTag().info._teamTagTournament._rewardStartTime + 10);
  waitFor("Get your reward!");
  go(SCENE_SHOP);
  waitUntil([this] { return !servers().heard<P_CG_TEAM_TAG_TOURNAMENT_REWARD>().empty(); }, 65);
  waitFor("7");
}

TEST_F(TeamTagMatch, IsToldAnewOnceTheServersRefuseNoLonger) {
  const auto moveAmidRefusals = [this](int64_t time) {
    servers().refuse<P_CG_TEAM_TAG_TOURNAMENT_USER_INFO>(
        PACKET_ERROR_CODE::ERROR_TEAM_TAG_TOURNAMENT_GROUP_INFO);
    moveTo(time);
    servers().restore();
  };
  teamTag().apply(player());
  moveTo(teamTag().day()._registStartTime + 10);
  pass(1);
  EXPECT_TRUE(global()._teamTagUserInfo._applyed);
  moveAmidRefusals(teamTag().day()._registStartTime + TeamTag::dayLength + 10);
  tap("AnchorTopLeft_Wide/teamtag");
  waitUntil([this] { return canTap("btn_apply"); });
  back();
  player().state<TeamTag::Entry>().info._score = 7;
  moveAmidRefusals(teamTag().info._teamTagTournament._rewardStartTime + 10);
  waitFor("Get your reward!");
}

TEST_F(TeamTagMatch, GoesOnAfterALogin) {
  teamTag().apply(player());
  restart();
  pass(3);
  tap("AnchorTopLeft_Wide/teamtag");
  pass(1);
  EXPECT_TRUE(canTap("btn_preset"));
  teamTag().moveTo(teamTag().day()._matchStartTime + 5);
  restart();
  waitFor("Your team's match begins!");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_MATCH; });
  restart();
  waitFor("Your team's match begins!");
  teamTag().moveTo(teamTag().day()._matchEndTime + 10);
  restart();
  waitFor("See the result");
  player().state<TeamTag::Entry>().info._score = 7;
  teamTag().moveTo(teamTag().info._teamTagTournament._rewardStartTime + 10);
  restart();
  waitUntil([] { return PopupManager::GetPopupRoot(PopupType::TEAM_TAG_REWARD); });
}

TEST_F(TeamTagMatch, IsLeftWithTheConnection) {
  meet();
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_MATCH; });
  pass(1);
  servers().cut();
  pass(3);
  picture("tag_cut");
  tap("OK");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
}

// From the logos on, so that "OK" leads back into the match.
struct TeamTagCutOff : TeamTagMatch {
  TeamTagCutOff() { startsAsAWhole = true; }
  void enterGame() {
    downloadAndPlay(*this);
    reachTheLobby(*this);
    meet();
    tap("btn_ok");
    waitUntil([this] { return scene() == SCENE_GAME; }, 90);
    waitUntil([this] { return canTap("btn_roll"); }, 90);
  }
  void expectReturn() {
    waitUntil([this] { return !servers().heard<P_CG_CONTINUE_INGAME>().empty(); }, 40);
    waitFor("You are back in the match");
    EXPECT_FALSE(global().isTeamTagObserver);
  }
};

TEST_F(TeamTagCutOff, GoesOnAfterALostConnection) {
  enterGame();
  servers().cut();
  waitFor("connection was lost", 20);
  tap("OK");
  expectReturn();
  pass(2);
  picture("tag_back");
}

TEST_F(TeamTagCutOff, GoesOnAfterARestart) {
  enterGame();
  restart();
  waitUntil([this] { return canTap("Play"); }, 30);
  tap("Play");
  expectReturn();
  pass(2);
  picture("tag_back_restart");
  EXPECT_NE(textOf("tornament_time/txt_num"), "00:00:00");
  servers::HostedMatch::of(player())->GiveUp(player().id);
  waitUntil([this] { return scene() == SCENE_LOBBY; }, 60);
  pass(25);
  EXPECT_FALSE(shows("Your own game of the team match is lost.")) << "its result has told it";
}

struct KoreanTeamTag : TeamTagMatch {
  KoreanTeamTag() {
    language = "kr";
    account = servers::AccountKind::hoarder;
  }
};

TEST_F(KoreanTeamTag, FitsItsWindows) {
  pass(3);
  tap("AnchorTopLeft_Wide/teamtag");
  pass(1);
  picture("tag_ready_kr");
  for (const char* popup : {"btn_rule", "btn_schedule", "btn_ranking"}) {
    tap(popup);
    pass(0.5);
    back();
  }
  tap("btn_apply");
  pass(0.5);
  tap("btn_auto");
  tap("btn_ok");
  pass(1);
  back();
  moveTo(teamTag().day()._matchStartTime + 5);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_MATCH; });
  pass(6);
  picture("tag_match_kr");
}

}  // namespace
