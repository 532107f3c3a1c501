// The player looks back on their last matches.
#include "testing/playing.h"

namespace {

using LastGames = Playing;

TEST_F(LastGames, ShowWhoUsedWhat) {
  tap("btn_menu"), tap("btn_game_record");
  EXPECT_TRUE(shows("ranked matches"));
  picture("last_games");
  tap("btn_tooltip");
  EXPECT_TRUE(shows("Turn by turn"));
  picture("last_games_hint");
  tap("btn_tooltip"), tap("btn_close");
  EXPECT_EQ(popups(), 0);
}

}  // namespace
