/*
 * Enters a practice match as a player who was ranked in the round before, and looks for the ring
 * on the pieces.
 */
#include <gtest/gtest.h>

#include "app/schedules.h"
#include "match/entry/match_making.h"
#include "match/entry/test_online.h"
#include "match/pieces/ingame_character.h"

namespace {

struct RankerPiece : testing::Test, OnlineClient {};

TEST_F(RankerPiece, TheBestOfTheLastRoundWearARing) {
  LADDER_SCHEDULE_INFO& now = schedules()._geniusSchedule[0];
  // Round 2 is running now, so the reward noted for round 1 belongs to the last round.
  now.season = 1, now.round = 2, now.startTime = 0, now.endTime = servers.clock.now() + 1000;
  me.record.rewardLadderType = Define::LADDER_TYPE_NORMAL;
  me.record.rewardLadderSeason = me.record.rewardLadderRound = 1;
  me.record.rewardLadderRank = 3;
  askForPracticeMatch();
  passUntil([this] { return main() && main()->_isLoadEnd; });
  std::vector<int64_t> wearers;
  for (const auto& root : world.roots())
    for (const auto& piece : root->allInChildren<ingame_character>(true))
      if (piece->CharLadderRankEffectAni) wearers.push_back(piece->PlayerID);
  // Compares the whole list, so a ring on anybody else's piece fails, too.
  EXPECT_EQ(wearers, std::vector{me.id});
}

}  // namespace
