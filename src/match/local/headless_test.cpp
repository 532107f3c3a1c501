#include "match/local/headless.h"

#include <gmock/gmock.h>

TEST(Headless, AHundredMatchesEndAndAreShownAsTheServerPlaysThem) {
  for (uint64_t seed = 1; seed <= 100; ++seed) {
    const HeadlessMatch match = playMatch(seed);
    EXPECT_EQ(match.mistakes, "") << "seed " << seed;
    EXPECT_NE(match.winner, -1) << "seed " << seed;
  }
}

TEST(Headless, TheSameSeedGivesTheSameMatch) {
  EXPECT_EQ(playMatch(7).line, playMatch(7).line);
  EXPECT_NE(playMatch(7).line, playMatch(8).line);
}
