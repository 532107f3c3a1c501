#include "app/game_global.h"
#include "commerce/shared/mall_rules.h"
#include "commerce/shared/mileage_rows.h"
#include "data/records/define.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "items/cards/large_card.h"
#include "items/owned/account_updates.h"
#include "items/owned/inventory.h"
#include "net/messages/lobby.h"
#include "net/messages/shop.h"
#include "servers/malls.h"
#include "testing/playing.h"
#include "text/text_of.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"
#include "ui/probability_args.h"

namespace {

struct Luxury : Playing {
  Luxury() { startsByItself = false; }
  void enter(const char* box) {
    player().wallet.mileage_value = 2000;
    start();
    open(PopupType::LUXURY_SHOP);
    picture("luxury_shop");
    tap({"btn_Price", box});
  }
  void pull() {
    tap("btn_panel/button");
    tap("btn_ok");
  }
  void waitForPrize() {
    waitFor("@luxury_tap", 15);
    pass(0.6);
  }
  const USER_MAIL_INFO& lastMail() { return player().state<servers::Mailbox>().mails.back(); }
};

TEST_F(Luxury, TheReelStopsOnWhatTheServerDrew) {
  enter("@luxury_box_cards");
  picture("luxury_draw");
  EXPECT_FALSE(shows("@Luxury_Renewal6"));
  scrollTo("skill_table/ScrollView", "@card_payday");
  for (const int64_t left : {1900, 1750}) {
    pull();
    pass(1.6);
    picture("luxury_reel");
    const engine::Ref<engine::Object> last = the("pivots").find("pivot4");
    waitForPrize();
    picture("luxury_prize");
    int32_t inTheMiddle = 0;
    for (const auto& row : last->allInChildren<ITEM_skillcard_large_list_new>(true))
      if (row->object().active()) inTheMiddle = row->GetInfoID();
    EXPECT_EQ(inTheMiddle, lastMail().iteminfo_ID);
    EXPECT_EQ(global().WalletInfo.mileage_value, left);
    tap("rewarded_skill/touch");
    waitFor("@Luxury_Renewal7");
    tap("btn_ok");
  }
  EXPECT_TRUE(shows("@Luxury_Renewal6"));
  picture("luxury_won");
}

TEST_F(Luxury, ASmallBoxIsEmptied) {
  enter("@luxury_box_bright");
  for (int draw = 0; draw < 3; ++draw) {
    pull();
    pass(0.6);
    back();
    waitFor("@luxury_tap", 0.5);
    picture("luxury_icon");
    back();
    tap("btn_ok");
  }
  waitFor("@luxury_complete");
  pass(1);
  picture("luxury_complete");
  tap("alert_end");
  waitUntil([] { return !PopupManager::GetPopupRoot(PopupType::LUXURY_GACHA); });
  EXPECT_EQ(player().wallet.mileage_value, 1400);
}

TEST_F(Luxury, EquipmentTellsWhatItDoesAndANewCatalogueWaitsForThePrize) {
  enter("@luxury_box_goods");
  tap("info");
  picture("luxury_goods");
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::MILEAGE_GOODS_INFO));
  back();
  pull();
  pass(1);
  P_GC_REFRESH_WEB_DATA notice;
  notice.webRefreshType = Define::WEB_REFRESH_TYPE::ALL_MALL_INFO;
  player().send(notice);
  waitForPrize();
  back();
  waitFor("This offer has ended.");
}

TEST_F(Luxury, ABoxForAnItemTellsItsOddsAndWhenTheItemIsShort) {
  enter("@luxury_box_brass");
  tap("btn_panel/button");
  tap("btn_probability");
  waitFor("25%");
  picture("luxury_odds");
  back();
  tap("btn_ok");
  waitForPrize();
  back();
  tap("btn_ok");
  pull();
  waitForPrize();
  back();
  tap("btn_ok");
  picture("luxury_brass");
  EXPECT_EQ(inventory().GetOtherItemCount(Define::ITEM_TYPE::ITEM_TYPE_CRAFT, 1), 10);
  tap("btn_panel/button");
  waitFor("enough Brass");
  tap("btn_ok");
  waitUntil([this] { return popups() == 0; });
  EXPECT_EQ(player().wallet.mileage_value, 2000);
}

TEST_F(Luxury, TheOddsCountPrizesThatAreNoCards) {
  start();
  for (const MILEAGE_MALL_INFO& product : tables()._mileageMallMap)
    if (product.nameIndex.view() == "luxury_box_brass")
      edit(*util::prizesOf(product).back()).itemType = Define::ITEM_TYPE::ITEM_TYPE_GOLD;
  open(PopupType::LUXURY_SHOP);
  tap({"btn_Price", "@luxury_box_brass"});
  tap("btn_panel/button");
  tap("btn_probability");
  waitFor("25%");
  picture("luxury_mixed_odds");
}

TEST_F(Luxury, ARefusalLeavesTheLeverFree) {
  enter("@luxury_box_cards");
  servers().refuse<P_CG_BUY_MILEAGE_MALL>(PACKET_ERROR_CODE::ERROR_MALL_DATA_INVALID);
  pull();
  pass(1);
  servers().restore();
  pull();
  waitForPrize();
  EXPECT_EQ(player().wallet.mileage_value, 1900);
}

TEST_F(Luxury, FitsInKorean) {
  language = "kr";
  enter("스타 카드");
  picture("luxury_draw_kr");
  back();
  back();
  open({.popupType = PopupType::PROBABILITY, .arg = ProbabilityArg{0, 0, 2, 10}});
  pass(0.5);
  picture("odds_kr");
  back();
  for (const PopupType::Type guide :
       {PopupType::BOX_GACHA_GUIDE, PopupType::SELECT_GACHA_GUIDE, PopupType::PLAYBOX_GUIDE}) {
    open(guide);
    back();
  }
  EXPECT_EQ(popups(), 0);
}

TEST_F(Luxury, ThePointsGaugeHoldsNobodyUp) {
  start();
  const WALLET_INFO before = global().WalletInfo;
  global().ownRecords().WalletInfo.mileage_value += 500;
  NetworkProcess::OpenToastLuxury(before);
  pass(1);
  global().ChangeScene(SCENE_SHOP);
  pass(0.5);
  picture("luxury_gauge_in_the_shop");
  EXPECT_EQ(scene(), SCENE_SHOP);
  EXPECT_TRUE(sees("COMMON_TOAST_LUXURY"));
  pass(4);
  EXPECT_FALSE(sees("COMMON_TOAST_LUXURY"));
}

TEST_F(Luxury, ACutDuringTheReelLosesNothing) {
  enter("@luxury_box_cards");
  pull();
  pass(1);
  servers().cut();
  pass(20);
  EXPECT_EQ(global().WalletInfo.mileage_value, 1900);
  EXPECT_EQ(allMall()._lstUserMallInfo.at(0).buyCount, 1);
}

}  // namespace
