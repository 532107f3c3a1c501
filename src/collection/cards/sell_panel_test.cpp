/*
 * Sells cards from an account of 3000 and checks the requests, the wallet, the inventory and the
 * messages, both when the server pays and when it sells nothing or refuses.
 */
#include "app/game_global.h"
#include "collection/cards/test_cards.h"
#include "net/messages/skill_cards.h"

namespace {

using enum SKILL_STATE;

struct CardSale : PlayingCardScreen {
  CardSale() { account = servers::AccountKind::hoarder; }
  int64_t chooseForSale(int count) {
    openCards();
    screen().SetState(SELL);
    tap("btn_view_option");
    int64_t price = 0;
    for (int i = 0; i < count; ++i) {
      // Row 0 is read before it is tapped, as a chosen card leaves the list and the next one takes
      // its place.
      price += screen()._lstSkillCard()[0]->skillCardInfo()->sellRewardInfo.itemValue;
      tap(row(0));
    }
    return price;
  }
};

TEST_F(CardSale, ManyCardsGoInBatchesOfTenAndAreToldOnce) {
  const int64_t gold = player().wallet.gold_value, price = chooseForSale(12);
  picture("cards_sale");
  tap("btn_sell");
  tap("btn_ok");
  waitFor("@Goods_Resell_Alert");
  picture("cards_sold");
  EXPECT_TRUE(shows(text::format("{0:N0}", price)));
  // Twelve cards make a batch of ten and one of two.
  EXPECT_EQ(servers().heard<P_CG_SKILLCARD_SELL>().size(), 2u);
  EXPECT_EQ(global().WalletInfo.gold_value, gold + price);
  EXPECT_EQ(inventory()._skillCardList.size(), 2988u);
  tap("btn_sell");
  EXPECT_TRUE(shows("@s_no_sell_skillcard"));
}

TEST_F(CardSale, ASaleThatFailsKeepsItsCards) {
  chooseForSale(2);
  const size_t listed = screen().SkillCardListCount();
  // Tapping a chosen card gives it back, so the list grows by one and one card is left for sale.
  tap(engine::Ref(the("SKILL_UI_SELL").inChildren<ITEM_skillcard_simple_list>()->object()));
  EXPECT_EQ(screen().SkillCardListCount(), listed + 1);

  // Answers without naming any sold card, which must end the sale after a single request.
  servers().replace([](servers::Player& player, const P_CG_SKILLCARD_SELL&) {
    P_GC_SKILLCARD_SELL nothing;
    nothing.walletInfo = player.wallet;
    player.send(nothing);
  });
  tap("btn_sell");
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(servers().heard<P_CG_SKILLCARD_SELL>().size(), 1u);
  EXPECT_TRUE(shows("@ERROR_SKILLCARD_SELL"));
  // Lets the first message disappear, so that the check after the refusal can't find the old one.
  pass(4);
  servers().restore();
  servers().refuse<P_CG_SKILLCARD_SELL>(PACKET_ERROR_CODE::ERROR_SKILLCARD_SELL);
  tap("btn_sell");
  tap("btn_ok");
  picture("cards_sale_refused");
  EXPECT_TRUE(shows("@ERROR_SKILLCARD_SELL"));
  EXPECT_EQ(screen().SkillCardListCount(), listed + 1);
  EXPECT_EQ(inventory()._skillCardList.size(), 3000u);
}

}  // namespace
