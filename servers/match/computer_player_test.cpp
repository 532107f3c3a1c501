#include "servers/match/computer_player.h"

#include <numeric>

#include "servers/match/test_cards.h"

namespace servers {
namespace {

TEST_F(PlayingCards, TheComputerSpendsCardsOnlyIfItMay) {
  begin({magpie});
  decideAsComputer(*this, {.autoBuyout = true, .autoLoan = true});
  EXPECT_EQ(infoOf(2)._playMoney, purse);
  EXPECT_NE(waiting(), Waiting::roll) << "it has thrown all the same";

  begin({magpie});
  decideAsComputer(*this);
  EXPECT_LT(infoOf(2)._playMoney, purse);
}

TEST_F(PlayingCards, TheComputerTakesOverBorrowsBetsAndBuysItselfOutOnlyIfItMay) {
  constexpr int32_t city = 4;
  const auto arriveWith = [this](int64_t money, int64_t owner) {
    begin({});
    own(1, 1);
    own(1, 2);
    own(1, 5);
    own(owner, city);
    infoOf(1)._playMoney = money;
    diceNum1 = 1;
    diceNum2 = city - 1;
    ThrowDice();
  };
  fee = 1;
  for (const bool may : {false, true}) {
    SCOPED_TRACE(may);
    arriveWith(purse, 2);
    ASSERT_EQ(waiting(), Waiting::buyout);
    decideAsComputer(*this, {.autoBuyout = may});
    EXPECT_EQ(Board()[city].GetOwner(), may ? 1 : 2);

    arriveWith(1, 2);
    ASSERT_EQ(waiting(), Waiting::loan);
    decideAsComputer(*this, {.autoLoan = may});
    EXPECT_EQ(infoOf(1)._isBankrup, !may);

    arriveWith(purse, 1);
    ASSERT_EQ(waiting(), Waiting::betting);
    decideAsComputer(*this, {.autoBetting = may});
    EXPECT_EQ(seats()[0].stakes > 0, may);

    begin({});
    infoOf(1)._prisonRemainedCount = 2;
    giveFirstTurn();
    ASSERT_EQ(waiting(), Waiting::prison);
    decideAsComputer(*this, {.autoPrison = may});
    EXPECT_EQ(infoOf(1)._playMoney < purse, may);
  }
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
