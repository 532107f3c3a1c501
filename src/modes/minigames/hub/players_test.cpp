#include "modes/minigames/hub/players.h"

#include "app/content_records.h"
#include "data/records/rows_minigame.h"
#include "data/tables/data_manager.h"
#include "testing/playing.h"

namespace {

struct MiniGamePlays : Playing {};

TEST_F(MiniGamePlays, ComeBackOneByOne) {
  const int64_t each = tables()._minigameSetting->chargePlayCountTime;
  struct Case {
    int64_t missing;
    int32_t left;
    int64_t untilNext;
  };
  for (const Case& c :
       {Case{-5, 5, 0}, {0, 5, 0}, {1, 4, 1}, {each, 4, 0}, {each + 1, 3, 1}, {9 * each, 0, 0}}) {
    miniGames().userMiniGameInfo.chargePlayTime = 1000 + c.missing;
    const minigames::Plays plays = minigames::plays(1000);
    EXPECT_EQ(plays.left, c.left) << c.missing;
    EXPECT_EQ(plays.untilNext, c.untilNext) << c.missing;
    EXPECT_EQ(plays.isCharging, c.missing > 0);
  }
}

}  // namespace
