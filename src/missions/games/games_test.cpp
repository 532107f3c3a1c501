/*
 * Pictures four event games with the language set to "kr", then opens the last again for its rules
 * and for the hint after one slot is tapped.
 */
#include "missions/games/test_games.h"

namespace {

using Kind = Define::USER_GUIDE_POPUP;

struct KoreanEventGames : EventGames {
  KoreanEventGames() { language = "kr"; }
};

TEST_F(KoreanEventGames, FitTheirPages) {
  for (const int32_t kind : {Kind::LUCKY_DRAW, Kind::MATCHING_CARD, Kind::GP_GACHA, Kind::UPDOWN}) {
    openGame(kind), picture("korean_game_" + std::to_string(kind));
    back();
  }
  openGame(Kind::UPDOWN), tap("btn_tooltip"), pass(0.5), picture("korean_updown_rules"), back();
  tap("btn_use_ticket"), pass(1.2), tap("slot_01"), pass(2), picture("korean_updown_hint");
}

}  // namespace
