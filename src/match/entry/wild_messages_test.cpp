// PAVLEK_WILD=500 plays so many rounds in each test, in place of two.
#include <gtest/gtest.h>

#include "data/records/first_map.h"
#include "match/entry/test_wild.h"
#include "testing/log_watch.h"

namespace {

struct WildMessages : testing::TestWithParam<uint64_t> {
  // The order counts: play() puts the client into a match from onTheBoard on.
  enum Where { inLobby, onScreens, onTheBoard, onThemes };
  // Neighbouring rounds are far apart, and 16 of them see all themes and screens.
  static int32_t placeOf(uint64_t round, int32_t places) {
    // Seeds 0 to 3 share out the numbers round * 4 + seed without repeating one. Among 61 themes,
    // round 0 gives them places 0, 23, 46 and 8 (69 - 61).
    return static_cast<int32_t>((round * 4 + GetParam()) * 23 % places);
  }
  void play(Where where, int messages) {
    allowError("");
    const char* const asked = std::getenv("PAVLEK_WILD");
    for (uint64_t round = 0; round < (asked ? std::stoull(asked) : 2); ++round) {
      // The stream depends on seed and round alone, so a failing round can be played again.
      servers::Chance chance(GetParam() * 1'000'000 + round);
      const int32_t screen =
          SCENE::SCENE_CHARACTER + placeOf(round, SCENE::SCENE_NUM - SCENE::SCENE_CHARACTER);
      constexpr int32_t firstTheme = 101, themes = 61;
      WildClient client(where >= onTheBoard,
                        where == onThemes ? firstTheme + placeOf(round, themes) : firstMap);
      // Themes are maps 101 to 161, so a row for map 162 means that the count has to grow.
      ASSERT_FALSE(tables().GetMapBaseInfo(firstTheme + themes)) << "a new theme is left out";
      for (int i = 0; i < messages; ++i) {
        // Returns at messages 0, 30, 60 and 90 of the 120, as a message may have led elsewhere.
        if (where == onScreens && i % 30 == 0 && screen != SCENE::SCENE_GAME) {
          client.global.ChangeScene(screen, false, true, true);
          client.pass(2);
        }
        client.feed(chance.next());
        // Besides checking, stuckAt() gives the match frames until it has played what is queued.
        if (i % 5 == 4) ASSERT_EQ(client.stuckAt(), "") << "round " << round << ", message " << i;
      }
      ASSERT_FALSE(client.staysLocked()) << "round " << round;
    }
  }
};

TEST_P(WildMessages, LeaveTheLobbyStanding) { play(inLobby, 600); }
TEST_P(WildMessages, LeaveTheOtherScreensStanding) { play(onScreens, 120); }
TEST_P(WildMessages, ArePlayedInAMatch) { play(onTheBoard, 150); }
TEST_P(WildMessages, ArePlayedOnThemeMaps) { play(onThemes, 150); }
INSTANTIATE_TEST_SUITE_P(Seeds, WildMessages, testing::Range<uint64_t>(0, 4));

}  // namespace
