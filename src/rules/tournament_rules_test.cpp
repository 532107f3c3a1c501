#include "rules/tournament_rules.h"

#include "tournament/shared/test_contests.h"

namespace {

using Result = Define::TOURNAMENT_MATCH_RESULT;

struct NearMatches : Contests {
  // From the time on at which another match may last until this one.
  void expectNear(int64_t begin, int64_t end) {
    const int64_t first = begin - util::longestMatch + 1;
    for (const int64_t second : {first - 1, first, end - 1, end}) {
      at(second);
      EXPECT_EQ(util::isOwnMatchNear(), first <= second && second < end) << second;
    }
  }
};

TEST_F(NearMatches, AreThoseOfTheCupUntilTheyCanNoLongerBeJoined) {
  announceCup();
  P_GC_TOURNAMENT_PLAYER_INFO& entry = *cup()._tournamentPlayInfo;
  at(990);
  EXPECT_FALSE(util::isOwnMatchNear()) << "the player hasn't applied";
  entry.isApplyed = true;
  at(450);
  EXPECT_TRUE(util::isOwnMatchNear()) << "there may be a place";
  entry.tindex = 3;
  expectNear(1000, 1030);
  entry.stage = 1;
  entry.matchResult = Result::TMR_WIN;
  expectNear(2000, 2030);
  entry.matchResult = Result::TMR_LOSE;
  at(1950);
  EXPECT_FALSE(util::isOwnMatchNear());
}

TEST_F(NearMatches, AreTheGamesOfAFinalThatAreStillToCome) {
  announceFinal(1, 0);
  expectNear(1100, 1220);
  announceFinal(2, 1);
  at(1190);
  EXPECT_FALSE(util::isOwnMatchNear());
}

TEST_F(NearMatches, AreThoseOfATeamUntilThePlayerIsOut) {
  global().ownRecords().account_Seq = own;
  schedules()._teamTagInfo._matchTimeInfos[0] = {._matchStartTime = day + 1000, ._matchEndTime = day + 4000};
  schedules()._teamTagInfo._teamTagTournament._matchingWaitTime = 60;
  global()._teamTagUserInfo._applyed = true;
  expectNear(1000, 1060);  // until then the team may still be told
  auto& player = global()._teamTagGroupInfo._players[2];
  player = {._accountSeq = own, ._winState = 0};
  expectNear(1000, 4000);
  player._winState = 1;
  expectNear(1000, 1000);
}

}  // namespace
