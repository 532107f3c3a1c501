/*
 * Checks the second dice from two sides: in scripted turns, where the outgoing requests are
 * compared, and in matches against the test servers, where diamonds and tickets are really spent.
 * The scripted part covers the free change, the question before a paid one and the reason given
 * for a refusal. The hosted part shows that the price is taken with the throw and not with the
 * change.
 */
#include "app/game_global.h"
#include "data/records/start_item.h"
#include "match/pieces/test_turn.h"
#include "match/popups/dice_use_popup.h"
#include "net/messages/owned_items.h"
#include "servers/trade.h"
#include "testing/playing.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

using SecondDice = OwnTurn;

// The script sets no play type that costs something, so the tap itself sends the change and no
// popup comes between.
TEST_F(SecondDice, AreTakenAtOnceWhereThatIsFree) {
  beginWith(std::string("seat 1 secondDice.iteminfo_dice_ID=3\n") + myTurn);
  tap("btn_select_second");
  EXPECT_THAT(requests(), ElementsAre(testing::ContainsRegex("CHANGE_DICE.*=1")));
}

// In a ranked match the second dice cost something.
struct RankedSecondDice : OwnTurn {
  void SetUp() override {
    beginWith("room playType=" + std::to_string(Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2_PRO) +
              "\nseat 1 secondDice.iteminfo_dice_ID=3\n" + myTurn + "wait 2");
  }
};

TEST_F(RankedSecondDice, AreBoughtOnlyAfterAQuestion) {
  tap("btn_select_second");
  pass(0.5);
  picture("second_dice");
  EXPECT_THAT(requests(), IsEmpty());
  tap("btn_buy");
  EXPECT_THAT(requests(), ElementsAre(testing::ContainsRegex("CHANGE_DICE.*=1")));
}

TEST_F(RankedSecondDice, AreNotBoughtAfterTheirTurnAndSayWhyNot) {
  // State -2 is below 0, so the button for changing is there and its tap opens the question. The
  // next GIVE_TURN comes with state 2, which puts the disabled button in its place.
  play(
      "GIVE_TURN toId=1 remainedCycle=20 diceNum=2 enableSecondDice=-2\nPAUSE_TURN playerID=1 "
      "bIs=false\nwait 1");
  tap("btn_select_second");
  pass(0.5);
  EXPECT_TRUE(shown("btn_HiddenDice"));
  play(
      "GIVE_TURN toId=1 remainedCycle=20 diceNum=2 enableSecondDice=2\nPAUSE_TURN playerID=1 bIs=false\nwait "
      "1");
  EXPECT_FALSE(shown("btn_HiddenDice"));  // the question has gone with its turn
  tap("btn_select_dis");
  pass(0.3);
  ASSERT_TRUE(shown("INGAME_ALERT_TREASURE_ISLAND"));
  EXPECT_THAT(shown("INGAME_ALERT_TREASURE_ISLAND", "main/text_sub")->get<widget::Label>()->text(),
              HasSubstr("diamonds"));
  // With diamonds in the wallet the price is no longer the obstacle, and the toast falls back to
  // the reason for state 2. The 3 seconds that follow outlast the 2 in which the switch ignores
  // further taps.
  global().ownRecords().WalletInfo.cash_value = 1000;
  pass(3);
  tap("btn_select_dis");
  pass(0.3);
  EXPECT_THAT(shown("INGAME_ALERT_TREASURE_ISLAND", "main/text_sub")->get<widget::Label>()->text(),
              HasSubstr("this turn"));
  EXPECT_THAT(requests(), IsEmpty());
}

struct HostedSecondDice : Playing {};

TEST_F(HostedSecondDice, AreTakenPutBackAndPaidWithTheirThrow) {
  go(SCENE_CHANNEL);
  tap("btn_03");
  tap("btn_start");  // a ranked match
  engine::Ref<ingame_main> main;
  waitUntil([&] { return (main = world().findComponent<ingame_main>()) && main->_isLoadEnd; }, 30);
  waitUntil([&] { return main->isIdle() && canTap("btn_select_second"); }, 120);
  const int64_t diamonds = global().WalletInfo.cash_value;
  picture("first_dice");
  tap("btn_select_second");
  picture("price");
  tap("btn_buy");
  // The second dice are taken, put back and taken again before the throw. The diamonds must be
  // unchanged up to there and drop by 5 once, however often the dice were changed.
  tap("btn_select_main");
  tap("btn_select_second");
  tap("btn_buy");
  waitUntil([&] { return canTap("btn_select_main"); });
  picture("hosted_second_dice");
  EXPECT_EQ(global().WalletInfo.cash_value, diamonds);
  main->OnDiceButton(0, false);
  waitUntil([&] { return global().WalletInfo.cash_value == diamonds - 5; });
  picture("thrown");
}

TEST_F(HostedSecondDice, AreAskedATicketForAsLongAsThereIsOne) {
  go(SCENE_CHANNEL);
  tap("btn_03");
  tap("btn_start");
  constexpr auto ticket = Define::ITEM_TYPE::ITEM_TYPE_INSTANCE;
  servers::grant(player(), ticket, 2, StartItem::secondDice);  // untold, as by a start item
  // Holds back the list that the tickets are counted from, so that the offer has to wait for it
  // and must not ask for diamonds meanwhile.
  servers().delay<P_CG_USER_ITEM_OTHER_LIST>(1);
  engine::Ref<ingame_main> main;
  waitUntil([&] { return (main = world().findComponent<ingame_main>()) && main->_isLoadEnd; }, 30);
  // Two tickets were granted and a throw with the second dice uses one, so the popup finds 2, then
  // 1, and none are left after the loop.
  for (const int left : {2, 1}) {
    waitUntil([&] { return main->isIdle() && canTap("btn_select_second"); }, 120);
    tap("btn_select_second");
    waitUntil([this] { return canTap("btn_buy"); });
    EXPECT_EQ(popup_dice_use::Tickets(), left);
    picture("ticket_" + std::to_string(left));
    EXPECT_TRUE(sees("total_ticket"));
    tap("btn_buy");
    waitUntil([&] { return canTap("btn_select_main"); });
    main->OnDiceButton(0, false);
    // Gives the throw time to be played and paid before the next round looks for an idle match.
    pass(5);
  }
  EXPECT_EQ(popup_dice_use::Tickets(), 0);
}

}  // namespace
