/*
 * Plays complete matches from fixed seeds and expects each to end with a winner and without
 * mistakes.
 */
#include "match/local/headless.h"

#include <gmock/gmock.h>

// In tens, so that they are shared out among the processors.
struct TenMatches : testing::TestWithParam<uint64_t> {};

TEST_P(TenMatches, EndAndAreShownAsTheServerPlaysThem) {
  for (uint64_t seed = GetParam(); seed < GetParam() + 10; ++seed) {
    const HeadlessMatch match = playMatch(seed);
    EXPECT_EQ(match.mistakes, "") << "seed " << seed;
    EXPECT_NE(match.winner, -1) << "seed " << seed;
  }
}
// The parameters are 0, 10 and so on up to 90, which makes seeds 0 to 99.
INSTANTIATE_TEST_SUITE_P(Headless, TenMatches, testing::Range<uint64_t>(0, 100, 10));

TEST(Headless, TheSameSeedGivesTheSameMatch) {
  EXPECT_EQ(playMatch(7).line, playMatch(7).line);
  EXPECT_NE(playMatch(7).line, playMatch(8).line);
}

TEST(Headless, AMatchWithAllThatIsSeenOfItEndsAndAgreesWithTheServer) {
  const HeadlessMatch match = playMatch(6, true);
  EXPECT_EQ(match.mistakes, "");
  EXPECT_NE(match.winner, -1);
}
