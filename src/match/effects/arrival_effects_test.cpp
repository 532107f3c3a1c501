#include "match/effects/arrival_effects.h"

#include "match/board/test_figures.h"

namespace {

TEST_F(ThemeFigures, TheDolphinGreetsWhoArrives) {
  begin("room seats=2\nblock 3 type=23");
  stand(3, "block_ani/DOLPHIN", "ingame_summer_event_dolphin_", {"idle", "idle_random"});
  EXPECT_EQ(playedIn("MOVE_FORWARD playerID=1 step=3 fakeStep=3 causeType=-1"),
            (Clips{"idle_random", "idle"}));
}

}  // namespace
