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
  tap("btn_tooltip");
  tap("Item_Upper/ITEM_ALLTYPE_ICON"), picture("last_games_card");
  EXPECT_TRUE(sees("COMMON_POPUP_SKILL_LARGE"));
  back(), back();  // its tooltip goes first
  dragBy("Item_Upper/ITEM_ALLTYPE_ICON", {-200, 0}), picture("last_games_dragged");
  tap("User_info_R/CHARACTER_SMALL_LIST");
  EXPECT_TRUE(sees("CHARACTER_POPUP_BOOK_INFO"));
  back();
  dragBy("Item_Upper/ITEM_ALLTYPE_ICON", {20, 250}), picture("last_games_below");
  tap("Panel/btn_close");
  EXPECT_EQ(popups(), 0);
}

}  // namespace
