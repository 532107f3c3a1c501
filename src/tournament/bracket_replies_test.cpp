// What the end of a tournament's match asks the stand-in servers for, and where their replies lead.
#include <gmock/gmock.h>

#include "app/match_entry.h"
#include "app/test_brackets.h"
#include "app/test_room.h"
#include "core/time_manager.h"
#include "match/core/match_requests.h"
#include "match/core/tournament_exit.h"
#include "match/entry/match_making.h"
#include "match/entry/test_online.h"
#include "match/popups/result_popup.h"
#include "net/messages/match_turn.h"
#include "net/messages/matching.h"
#include "net/messages/rankings.h"
#include "testing/log_watch.h"

namespace {

using namespace NetworkProcess;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::SizeIs;
using Result = Define::TOURNAMENT_MATCH_RESULT;
using Type = Define::PLAY_TYPE;

struct TournamentMatch : testing::Test, OnlineClient {
  TournamentMatch() {  // these brackets have more groups than the servers' own
    servers.replace([](servers::Player& player, const P_CG_TOURNAMENT_MATCHTABLE_IN_GROUP& request) {
      P_GC_TOURNAMENT_MATCHTABLE_IN_GROUP reply;
      reply.group = request.group;
      player.send(reply);
    });
  }
  ~TournamentMatch() override { EXPECT_THAT(servers.complaints, IsEmpty()); }

  // The player stands in the semi-final, in group 4.
  void announce(int32_t matchResult = Result::TMR_NONE) {
    servers.replace([=](servers::Player& player, const P_CG_TOURNAMENT_PLAYER_INFO&) {
      P_GC_TOURNAMENT_PLAYER_INFO play;
      play.tindex = 5;
      play.group = 4;
      play.stage = 2;
      play.matchResult = matchResult;
      player.send(play);
    });
    me.send(threeStages<P_GC_TOURNAMENT_INFO>(now()));
    pass(1);
  }
  void announceLeague() {
    servers.replace([](servers::Player& to, const P_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP& request) {
      P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP table;
      table.tournamentGroupNumber = request.tournamentGroupNumber;
      table.group = request.group;
      to.send(table);
    });
    servers.replace([](servers::Player& player, const P_CG_LEAGUE_TOURNAMENT_PLAYER_INFO&) {
      P_GC_LEAGUE_TOURNAMENT_PLAYER_INFO play;
      play.tindex = 5;
      play.group = 4;
      play.stage = 2;
      play.tournamentGroupNumber = 77;
      player.send(play);
    });
    me.send(threeStages<P_GC_LEAGUE_TOURNAMENT_INFO>(now() - TimeManager::NowDayTime()));
    pass(1);
  }

  void enter(int32_t playType) {
    askForPracticeMatch();
    passUntil([this] { return main() && main()->_remainedCycle > 0; });
    testRoom().playType = playType;
  }
  void end(bool isWin, bool cameAbout = true) {
    P_GC_GAME_END message;
    message.roomInitPlaySuccess = cameAbout;
    for (auto& row : message.playResultInfoList) row._playerId = -1;
    for (int seat = 0; const auto& player : main()->_players) {
      BATTLE_RESULT_PLAYER_INFO& row = message.playResultInfoList[seat++];
      row._playerId = player->PlayerID();
      row._isWin = (row._playerId == me.id) == isWin;
    }
    me.send(message);
    if (cameAbout) pass(1);  // else the match is left at once
  }
  int32_t nextScene() {
    passUntil([this] { return !global.isInMatch(); });
    return global.currentScene;
  }

  template <class Request = P_CG_TOURNAMENT_MATCHTABLE_IN_GROUP>
  std::vector<std::pair<int32_t, int32_t>> stagesAndGroupsAsked() {
    std::vector<std::pair<int32_t, int32_t>> asked;
    for (const Request& request : servers.heard<Request>()) asked.emplace_back(request.stage, request.group);
    return asked;
  }
};

TEST_F(TournamentMatch, ItsResultLeadsToTheWaitingRoomByTheOwnGroupsTable) {
  announce();
  enter(Type::PLAY_TYPE_TOURNAMENT_INDIVIDUAL);
  const size_t asked = servers.heard<P_CG_TOURNAMENT_PLAYER_INFO>().size();
  end(true);
  EXPECT_EQ(cup()._tournamentResult, Result::TMR_WIN);
  EXPECT_THAT(servers.heard<P_CG_TOURNAMENT_PLAYER_INFO>(), SizeIs(asked + 1));
  EXPECT_EQ(nextScene(), SCENE::SCENE_TOURNAMENT_ROOM);
  EXPECT_THAT(stagesAndGroupsAsked(), ElementsAre(Pair(2, 4)));
  EXPECT_TRUE(cup()._isIngameFinish);

  global.OutMatchRoom();
  pass(1);
  EXPECT_THAT(stagesAndGroupsAsked(), ElementsAre(Pair(2, 4), Pair(2, 4)));
}

TEST_F(TournamentMatch, ItsResultIsKnownAlsoWithoutTheEntryWhichARestartMayHaveLost) {
  announce();
  enter(Type::PLAY_TYPE_TOURNAMENT_INDIVIDUAL);
  cup()._tournamentPlayInfo.reset();
  end(true);
  EXPECT_EQ(cup()._tournamentResult, Result::TMR_WIN);
  EXPECT_EQ(nextScene(), SCENE::SCENE_TOURNAMENT_ROOM);
  EXPECT_TRUE(cup()._isIngameFinish) << "the room shows the result, and asks for no other match";
}

TEST_F(TournamentMatch, WhoHasLostAsksForTheSameGroupAndARefusalLeadsToTheLobby) {
  announce(Result::TMR_LOSE);
  servers.refuse<P_CG_TOURNAMENT_MATCHTABLE_IN_GROUP>(
      PACKET_ERROR_CODE::ERROR_TOURNAMENT_MATCHTABLE_IN_GROUP);
  enter(Type::PLAY_TYPE_TOURNAMENT_INDIVIDUAL);
  end(false);
  EXPECT_EQ(cup()._tournamentResult, Result::TMR_LOSE);
  EXPECT_EQ(nextScene(), SCENE::SCENE_LOBBY);
  EXPECT_THAT(stagesAndGroupsAsked(), ElementsAre(Pair(2, 4)));
}

TEST_F(TournamentMatch, AWatchedFinalDoesNotLeadToAnotherTournamentsBracket) {
  announce();
  Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP(3, 6);
  pass(1);
  enter(Type::PLAY_TYPE_FINAL_TOURNAMENT_INDIVIDUAL);
  global.takeRole({.watches = true});
  Send_CO_LEAVE_ROOM();
  EXPECT_EQ(nextScene(), SCENE::SCENE_LOBBY);
  EXPECT_THAT(stagesAndGroupsAsked(), SizeIs(1));
}

TEST_F(TournamentMatch, ATableThatWasAskedForBeforeItEndsNoMatch) {
  announce();
  announceLeague();
  enter(Type::PLAY_TYPE_TOURNAMENT_INDIVIDUAL);
  for (const bool isWatched : {false, true}) {
    global.takeRole({.watches = isWatched});
    me.send(P_GC_TOURNAMENT_MATCHTABLE_IN_GROUP());
    me.send(P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP());
    pass(1);
    EXPECT_EQ(global.currentScene, SCENE::SCENE_GAME);
    EXPECT_EQ(global._nextScene, SCENE::SCENE_NONE);
    EXPECT_EQ(global.isObserverMode, isWatched);
  }
  global.takeRole({});
  end(true);
  EXPECT_EQ(nextScene(), SCENE::SCENE_TOURNAMENT_ROOM);
}

TEST_F(TournamentMatch, ALeaguesResultLeadsToItsOwnRoom) {
  announceLeague();
  enter(Type::PLAY_TYPE_LEAGUE_TOURNAMENT_INDIVIDUAL);
  const size_t asked = servers.heard<P_CG_LEAGUE_TOURNAMENT_PLAYER_INFO>().size();
  end(true);
  EXPECT_THAT(servers.heard<P_CG_LEAGUE_TOURNAMENT_PLAYER_INFO>(), SizeIs(asked + 1));
  EXPECT_EQ(nextScene(), SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM);

  global.OutMatchRoom();
  pass(1);
  using Request = P_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP;
  EXPECT_THAT(stagesAndGroupsAsked<Request>(), ElementsAre(Pair(2, 4), Pair(2, 4)));
  EXPECT_THAT(servers.heard<Request>(), testing::Each(testing::Field(&Request::tournamentGroupNumber, 77)));
}

TEST_F(TournamentMatch, OneThatDoesNotComeAboutLeadsToTheGroupShownLast) {
  announce();
  Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP(3, 6);
  pass(1);
  enter(Type::PLAY_TYPE_TOURNAMENT_INDIVIDUAL);
  end(false, false);
  EXPECT_EQ(nextScene(), SCENE::SCENE_TOURNAMENT_ROOM);
  EXPECT_THAT(stagesAndGroupsAsked(), ElementsAre(Pair(3, 6), Pair(2, 6)));
  EXPECT_FALSE(cup()._isIngameFinish) << "nobody has won";
}

TEST_F(TournamentMatch, AnotherMatchThatDoesNotComeAboutLeadsToTheLobby) {
  announce();
  enter(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2);
  end(false, false);
  EXPECT_EQ(nextScene(), SCENE::SCENE_LOBBY);
}

TEST_F(TournamentMatch, AResumedLeagueMatchThatBreaksLeadsToTheGroupShownLast) {
  announceLeague();
  Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP(3, 6, 77);
  pass(1);
  enter(Type::PLAY_TYPE_LEAGUE_TOURNAMENT_INDIVIDUAL);
  gameState<MatchEntry>().isContinueGame = true;
  P_GC_MATCHING_NOTICE notice;
  notice.cause = Define::MatchingNoticeCause::MNC_MATCHING_BREAKED;
  me.send(notice);
  EXPECT_EQ(nextScene(), SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM);
  EXPECT_THAT(stagesAndGroupsAsked<P_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP>(),
              ElementsAre(Pair(3, 6), Pair(2, 6)));
}

TEST_F(TournamentMatch, WhoWatchesWithoutTheRelayGoesBackToTheLobbyTheyCameFrom) {
  announce();
  Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP(3, 6);
  pass(1);
  enter(Type::PLAY_TYPE_TOURNAMENT_INDIVIDUAL);
  global.takeRole({.watches = true});
  Send_CO_LEAVE_ROOM();
  EXPECT_EQ(nextScene(), SCENE::SCENE_LOBBY);
  EXPECT_THAT(stagesAndGroupsAsked(), ElementsAre(Pair(3, 6), Pair(2, 6)));
  EXPECT_FALSE(global.isObserverMode || cup()._isIngameFinish);
  // The match is there until the scene changes, and may still ask for more. Without a relay that's harmless.
  Send_CO_INGAME_DATA(1);
}

TEST_F(TournamentMatch, OneThatIsCalledOffLeadsToTheLobby) {
  announce();
  enter(Type::PLAY_TYPE_TOURNAMENT_INDIVIDUAL);
  me.send(P_GC_TOURNAMENT_CANCEL());
  end(true);
  EXPECT_EQ(nextScene(), SCENE::SCENE_LOBBY);
  EXPECT_THAT(stagesAndGroupsAsked(), IsEmpty());
}

TEST_F(TournamentMatch, AFinalsEndAsksForItsStateOnceAtATime) {
  tournaments().takeMatchEnd({}, Type::PLAY_TYPE_FINAL_TOURNAMENT_INDIVIDUAL);
  tournaments().RefreshFinalTournamentInfos();
  pass(1);
  EXPECT_THAT(servers.heard<P_CG_FINAL_TOURNAMENT_INFO>(), SizeIs(1));
  tournaments().RefreshFinalTournamentInfos();
  pass(1);
  EXPECT_THAT(servers.heard<P_CG_FINAL_TOURNAMENT_PLAYER_INFO>(), SizeIs(2));

  servers.refuse<P_CG_FINAL_TOURNAMENT_PLAYER_INFO>(PACKET_ERROR_CODE::ERROR_TOURNAMENT_WINNER);
  // The third request is refused, and the line asks again every 4 seconds. For 6 seconds the refresh adds none.
  for (const size_t asked : {3, 4, 5}) {
    tournaments().RefreshFinalTournamentInfos();
    pass(3);
    EXPECT_THAT(servers.heard<P_CG_FINAL_TOURNAMENT_PLAYER_INFO>(), SizeIs(asked));
  }
}

TEST_F(TournamentMatch, AWatchedReplayClaimsItsRewardAndLeadsToTheLobby) {
  announce();
  Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP(3, 6);
  pass(1);
  enter(Type::PLAY_TYPE_TOURNAMENT_INDIVIDUAL);
  end(true);
  passUntil([this] { return world.findComponent<popup_result>().alive(); });
  global.takeRole({.watches = true});
  tournaments().observeTournamentID = 12;
  tournaments()._playFromBeginning = true;
  for (int twice = 0; twice < 2; ++twice) world.findComponent<popup_result>()->Close();
  EXPECT_EQ(nextScene(), SCENE::SCENE_LOBBY);
  ASSERT_THAT(servers.heard<P_CG_HALL_OF_FAME_REWARD>(), SizeIs(1));
  EXPECT_EQ(servers.heard<P_CG_HALL_OF_FAME_REWARD>()[0].tournamentID, 12);
  EXPECT_THAT(stagesAndGroupsAsked(), SizeIs(1));
  EXPECT_FALSE(tournaments()._playFromBeginning);
}

TEST_F(TournamentMatch, OnlyItsOwnRoomIsKeptWhenTheMatchingBreaks) {
  announce();
  for (const auto& [playType, seats] :
       {std::pair(Type::PLAY_TYPE_TOURNAMENT_INDIVIDUAL, 2), {Type::PLAY_TYPE_GRADE_INDIVIDUAL_2, 0}}) {
    P_GC_AUTO_MATCH formed;
    formed.roomInfo.mapID = 1;
    formed.roomInfo.playType = playType;
    formed.roomInfo.maxUserCount = 2;
    me.send(formed);
    pass(1);
    EXPECT_TRUE(global.IsLockPacket());
    P_GC_MATCHING_NOTICE notice;
    notice.cause = Define::MatchingNoticeCause::MNC_MATCHING_BREAKED;
    me.send(notice);
    pass(1);
    EXPECT_THAT(global.Users, SizeIs(seats)) << playType;
    EXPECT_FALSE(global.IsLockPacket());
  }
}

TEST_F(TournamentMatch, MoreStagesThanThereAreTimesForAreRefused) {
  expectError("a tournament of 9 stages");
  P_GC_TOURNAMENT_INFO info;
  info.maxStageCount = 9;
  me.send(info);
  pass(1);
  EXPECT_NE(cup().info->maxStageCount, 9);
}

}  // namespace
