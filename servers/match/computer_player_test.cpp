#include "servers/match/computer_player.h"

#include <numeric>

#include "servers/match/test_cards.h"

namespace servers {
namespace {

TEST_F(PlayingCards, TheComputerSpendsOnlyWhatItMay) {
  begin({magpie});
  decideAsComputer(*this, {.autoBuyout = true, .autoLoan = true});
  EXPECT_EQ(infoOf(2)._playMoney, purse);
  EXPECT_NE(waiting(), Waiting::roll) << "it has thrown all the same";

  begin({magpie});
  decideAsComputer(*this);
  EXPECT_LT(infoOf(2)._playMoney, purse);
}

struct EverySampleDeck : PlayingCards, testing::WithParamInterface<int32_t> {};
INSTANTIATE_TEST_SUITE_P(PlayingCards, EverySampleDeck, testing::Range(1, 42, 6));

TEST_P(EverySampleDeck, IsPlayedByTheComputerWithoutARefusal) {
  std::vector<int32_t> deck(6);
  std::iota(deck.begin(), deck.end(), GetParam());
  begin(deck);
  for (const int32_t card : deck) EXPECT_TRUE(CardScript::of(card)) << card;
  for (int step = 0; step < 2000 && !IsOver(); ++step) {
    if (waiting() == Waiting::nextTurn)
      NextTurn();
    else
      decideAsComputer(*this);
  }
  EXPECT_TRUE(IsOver());
  EXPECT_THAT(results, testing::AllOf(testing::SizeIs(testing::Gt(2)),
                                      testing::Each(P_GC_USE_SKILLCARD::Result::RC_SUCCESS)));
}

}  // namespace
}  // namespace servers
