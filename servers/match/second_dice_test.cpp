#include "servers/match/second_dice.h"

#include "data/records/rows_item.h"
#include "net/messages/match_abilities.h"
#include "servers/match/test_hosting.h"
#include "servers/trade.h"

namespace servers {
namespace {

TEST_F(Hosting, TheSecondDiceArePaidWithTheThrowAndOnlyByWhoMakesIt) {
  constexpr int32_t back = 0, forDiamonds = 1, forTicket = 2;
  const int64_t price = setting(GLOBAL_DATA::USE_SECOND_DICE_CASH);
  ann.account.wallet.cash_value = bob.account.wallet.cash_value = price + 1;
  begin();
  match->diceNum1 = match->diceNum2 = 6;  // the reward block, and another throw
  Person& one = mover();
  const int32_t first = one.account.equip.dice.iteminfo_dice_ID,
                second = one.account.equip.secondDice.iteminfo_dice_ID;
  const auto change = [](Person& who, int32_t slot) {
    P_CG_CHANGE_DICE request;
    request.slotId = slot;
    who.say(request);
    const auto answers = who.got<P_GC_CHANGE_DICE>();
    return answers.empty() ? -1 : answers.back().changeDiceId;
  };
  const auto thrown = [&one] {
    one.say(P_CG_THROW_DICE());
    return one.got<P_GC_THROW_DICE>().at(0).throwDiceId;
  };
  EXPECT_EQ(change(other(), forDiamonds), -1);
  EXPECT_EQ(change(one, forTicket), first) << "there is none";
  EXPECT_EQ(change(one, 77), first);
  EXPECT_EQ(change(one, forDiamonds), second);
  EXPECT_EQ(change(one, back), first);
  EXPECT_EQ(change(one, forDiamonds), second);
  EXPECT_EQ(one.account.wallet.cash_value, price + 1);
  EXPECT_EQ(thrown(), second);
  EXPECT_EQ(one.account.wallet.cash_value, 1);

  both(P_CG_FINISH_TURN());
  ASSERT_EQ(&mover(), &one);
  EXPECT_EQ(one.got<P_GC_GIVE_TURN>().at(0).enableSecondDice, SecondDice::tooDear);
  EXPECT_EQ(change(one, forDiamonds), first);
  SecondDice::giveTicket(one.account);
  EXPECT_EQ(change(one, forTicket), second);
  EXPECT_EQ(thrown(), second);
  EXPECT_EQ(amountOf(one.account, Define::ITEM_TYPE::ITEM_TYPE_INSTANCE, SecondDice::ticketId), 0);
  EXPECT_EQ(one.account.wallet.cash_value, 1);
}

TEST_F(Hosting, TheSecondDiceAlwaysFollowTheGauge) {
  begin();
  Person& one = mover();
  match->changeDice(one.account, 1);
  P_CG_THROW_DICE almostFull;
  almostFull.gaugeValue = 90;
  one.say(almostFull);
  const auto dice = one.got<P_GC_THROW_DICE>().at(0);
  EXPECT_EQ(dice.dice1 + dice.dice2, 11);
}

TEST_F(Hosting, WhoIsPlayedForThrowsTheFirstDice) {
  begin();
  Person& one = mover();
  const int64_t cash = one.account.wallet.cash_value;
  match->changeDice(one.account, 1);
  ASSERT_EQ(one.got<P_GC_CHANGE_DICE>().at(0).changeDiceId, one.account.equip.secondDice.iteminfo_dice_ID);
  match->setAutoPlay(one.account, true);
  servers.step();
  EXPECT_EQ(one.got<P_GC_THROW_DICE>().at(0).throwDiceId, one.account.equip.dice.iteminfo_dice_ID);
  EXPECT_EQ(one.account.wallet.cash_value, cash);
}

}  // namespace
}  // namespace servers
