/*
 * Accepting the question spends the player's whole dice control, while cancelling it keeps the 3
 * points and leaves the card unused.
 */
#include "match/cards/test_hand.h"

namespace {

using CardInHand = HandOfCards;

TEST_F(CardInHand, ACardThatCostsTheFineControlOfTheDiceAsksFirst) {
  rowOf(4).type = 908;
  sitDown();
  myTurn();
  player(1).MicroCtrlValue = 3;
  int uses = 0;
  const auto listening = hand().useAsked.listen([&](const auto&) { ++uses; });
  touch(0);
  for (const auto& [answer, left] : {std::pair("btn_cancel", 3), std::pair("btn_ok", 0)}) {
    // Checked in both rounds, so the second also proves that the cancelled one used nothing.
    EXPECT_EQ(uses, 0);
    tap("btn_use");
    pass(0.5);
    tap("INGAME_POPUP_DICE_USE", answer);
    pass(0.5);
    EXPECT_EQ(player(1).MicroCtrlValue, left);
  }
  EXPECT_EQ(uses, 1);
}

}  // namespace
