#include "tournament/shared/lobby_states.h"

#include "rules/tournament_rules.h"
#include "tournament/shared/test_contests.h"

namespace {

using enum Define::FINAL_TOURNAMENT_LOBBY_STATE::Type;

TEST_F(Contests, HaveTheirPhasesByTheClock) {
  announceCup();
  announceFinal();
  struct Case {
    int64_t second;
    int32_t cup, theFinal;
  };
  for (const Case& one : {Case{100, 0, 1},
                          {101, 1, 1},
                          {500, 1, 2},
                          {501, 2, 2},
                          {1000, 2, 3},
                          {1001, 3, 3},
                          {1300, 3, 4},
                          {1500, 3, 5},
                          {1501, 3, 0},
                          {2100, 3, 0},
                          {2101, 5, 0},
                          {2501, 0, 0}}) {
    at(one.second);
    EXPECT_EQ(cup().state(), one.cup) << one.second;
    EXPECT_EQ(finals().State(), one.theFinal) << one.second;
  }
}

TEST_F(Contests, TellWhereAPlayerIsInTheFinal) {
  announceFinal();
  struct Case {
    int64_t second;
    int32_t player, spectator;
    int64_t playersLimit, spectatorsLimit;
  };
  for (const Case& one : {Case{50, FT_NONE, FT_NONE, 100, 100},
                          {200, FT_PRESET, FT_PRESET, 500, 500},
                          {600, FT_BEFORE_MATCH, FT_BEFORE_MATCH, 1000, 1020},
                          {1110, FT_MATCH_JOIN, FT_MATCH_PLAY_WAIT, 1120, 1135},
                          {1125, FT_MATCH_PLAY, FT_MATCH_PLAY_WAIT, 1200, 1135},
                          {1190, FT_WAIT_NEXT, FT_WAIT_NEXT, 1200, 1200},
                          {1290, FT_WAIT_NEXT, FT_NONE, 1400, 1400},
                          {1350, FT_WAIT_RESULT, FT_WAIT_RESULT, 1400, 1400},
                          {1450, FT_RESULT, FT_RESULT, 1500, 1500}}) {
    at(one.second);
    global().ownRecords().OwnerInfo.accountSeq = own;
    EXPECT_EQ(CurFinalTournamentLobbyState(), one.player) << one.second;
    EXPECT_EQ(util::GetFTLimitTime(), day + one.playersLimit) << one.second;
    global().ownRecords().OwnerInfo.accountSeq = own + 5;
    EXPECT_EQ(CurFinalTournamentLobbyState(), one.spectator) << one.second;
    EXPECT_EQ(util::GetFTLimitTime(), day + one.spectatorsLimit) << one.second;
  }
  announceFinal(2, 1);
  at(1290);
  EXPECT_EQ(CurFinalTournamentLobbyState(), FT_WAIT_RESULT) << "all three games are over";
}

TEST_F(Contests, CallWhoPlaysThisStageToTheWaitingRoom) {
  using enum Define::TOURNAMENT_LOBBY_STATE::Type;
  announceCup();
  at(1010);
  EXPECT_EQ(tournamentLobbyStateNow(), TOURNAMENT_NONE) << "nothing to see without a table";
  cup().matchTableInfo.emplace().isPlayingGame = true;
  EXPECT_EQ(tournamentLobbyStateNow(), TOURNAMENT_MATCH_WATCH);
  cup()._tournamentPlayInfo->tindex = 3;
  EXPECT_EQ(tournamentLobbyStateNow(), TOURNAMENT_MATCH_JOIN);
  at(1030);
  EXPECT_EQ(tournamentLobbyStateNow(), TOURNAMENT_MATCH_WATCH);
  cup()._tournamentPlayInfo->matchResult = Define::TOURNAMENT_MATCH_RESULT::TMR_LOSE;
  at(1010);
  EXPECT_EQ(tournamentLobbyStateNow(), TOURNAMENT_MATCH_WATCH) << "who is out only watches";
}

}  // namespace
