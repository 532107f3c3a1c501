#include "servers/malls.h"

#include "app/event_states.h"
#include "app/game_global.h"
#include "commerce/shared/mileage_rows.h"
#include "core/time_manager.h"
#include "data/records/rows_ads.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/broker.h"
#include "items/owned/inventory.h"
#include "net/messages/jackpot.h"
#include "net/messages/lobby_events.h"
#include "net/messages/offers.h"
#include "net/messages/shop.h"
#include "servers/draws.h"
#include "servers/servers.h"
#include "testing/playing.h"
#include "text/text_of.h"
#include "ui/gui_manager.h"

namespace {

using enum Define::MALL_TYPE::Type;
using testing::Field;

class Malls : public Playing {
 protected:
  template <class Message>
  void tell(Message message) {
    message.type = Message::ID;
    player().send(message), pass(0.3);
  }
};

TEST_F(Malls, OnlyWhatIsInsideItsWindowIsOnSale) {
  const int64_t now = ::now();
  for (const auto [start, end, onSale] : {std::tuple<int64_t, int64_t, bool>{-1, -1, true},
                                          {-1, 0, false},
                                          {now, now + 1, true},
                                          {0, now, false},
                                          {now + 1, -1, false}}) {
    allMall().AddMallItem({.seq = 900,
                           .mallType = MALL_TYPE_BANNER,
                           .mallIndex = 9,
                           .productID = 1,
                           .startDate = start,
                           .endDate = end});
    EXPECT_EQ(allMall().GetMallInfoList(MALL_TYPE_BANNER, 9).size(), onSale) << start << ' ' << end;
    EXPECT_TRUE(allMall().IsExistMallInfo(MALL_TYPE_BANNER, 9));
  }
}

TEST_F(Malls, ALimitedBonusGivesWayToTheLastingOne) {
  constexpr int32_t inApp = Define::PRODUCT_TYPE::PRODUCT_TYPE_IAP_LIST;
  for (const int32_t limit : {-1, 2})
    allMall().AddBonusItem({.seq = 10 + limit,
                            .productType = inApp,
                            .productID = 777,
                            .limitCount = limit,
                            .startDateTime = -5,
                            .endDateTime = -1,
                            .bonusReward = {}});
  for (const bool isLimited : {true, true, false}) {
    EXPECT_EQ(allMall().GetBonusInfo(inApp, 777).isLimitBonus, isLimited);
    allMall().AddOrUpdateUserBonusInfo(inApp, 777);
  }
  EXPECT_EQ(allMall().GetBonusInfo(inApp, 777).bonusInfo->seq, 9);
}

TEST_F(Malls, AllPagesOfPurchasesAreFetched) {
  for (int64_t seq = 1001; seq <= 1045; ++seq) servers::countPurchase(player(), MALL_INFO{.seq = seq});
  restart();
  EXPECT_EQ(allMall()._lstUserMallInfo.size(), 45u);
  EXPECT_TRUE(allMall().IsExistMallInfo(MALL_TYPE_GACHA, 0));
}

TEST_F(Malls, EveryDrawHasPrizesForEachOfItsPlaces) {
  for (int32_t mall = 0; mall < 6; ++mall)
    for (const GACHA_MALL_INFO& product : tables()._gachaMallMap.find(mall))
      for (const int32_t table : servers::tablesOf(mall, product))
        EXPECT_FALSE(servers::prizesOf(mall, table).empty()) << product.productID;
}

TEST_F(Malls, TheSecondCardEndsAPairAndTheJackpotIsAnnounced) {
  USER_MATCHING_CARD_INFO& board = eventStates().UserMatchingCardInfo;
  board.remainCount = 3, board.openCount = 0;
  P_GC_MATCHING_CARD_RUN turned;
  tell(turned);
  EXPECT_EQ(board.remainCount, 3);
  turned.slot = 1, tell(turned);
  EXPECT_EQ(std::pair(board.remainCount, board.openCount), std::pair(2, 0));

  int announced = 0;
  const auto heard = engine::Broker::common().received<P_GC_JACKPOT_BUY>().listen(
      [&](const P_GC_JACKPOT_BUY&) { ++announced; });
  tell(P_GC_JACKPOT_BUY());
  EXPECT_EQ(announced, 1);
}

TEST_F(Malls, WhatKeepsAProductFromBeingBoughtIsTold) {
  const int64_t now = ::now();
  const struct {
    std::function<void(MALL_INFO&, ALL_MALL_INFO&)> change;
    const char* refusal;
  } cases[] = {
      {[](auto&, auto& row) { row.vipGrade = 99; }, "s_VIP_level"},
      {[](auto&, auto& row) { row.lp_limit[11] = 9'000'000; }, "RIZOduv_LP_Buy"},
      {[](auto& mall, auto&) { mall.buyLimit = 12; }, "buy_count_error"},
      {[&](auto& mall, auto&) { mall.endDate = now - 1; }, "shop_0980"},
      {[](auto& mall, auto& row) { mall.buyLimit = 12, row.refresh = 1; }, nullptr},
      {[](auto&, auto& row) { row.lp_limit[10] = 9'000'000; }, nullptr},
  };
  allMall().UpdateUserMallInfo({.seq = 1, .mallSeq = 900, .buyCount = 12});
  for (const auto& one : cases) {
    MALL_INFO mall{.seq = 900};
    ALL_MALL_INFO row = tables()._mileageOldMallMap.find(0)[0];
    one.change(mall, row);
    EXPECT_EQ(util::ProcessCanBuyAllMall(mall, row), !one.refusal);
    if (one.refusal) waitFor(text::of(one.refusal));
  }
}

TEST_F(Malls, AdvertsComeFirstAndWhatIsSoldOutLast) {
  constexpr std::array orders{1, 3, 2, 4};
  std::vector<ADS_MALL_INFO> page(orders.size());
  for (size_t place = 0; place < page.size(); ++place) {
    page[place].seq = 900 + static_cast<int32_t>(place);
    page[place].displayOrder = orders[place];
  }
  page[0].buyLimit = 1, allMall().UpdateUserMallInfo({.seq = 1, .mallSeq = 900, .buyCount = 1});
  page[3]._adsInfo = &tables()._adsInfoList[0];
  util::SortAllMall(page, 0);
  EXPECT_THAT(page, testing::ElementsAre(Field(&MALL_INFO::seq, 903), Field(&MALL_INFO::seq, 902),
                                         Field(&MALL_INFO::seq, 901), Field(&MALL_INFO::seq, 900)));
}

TEST_F(Malls, EveryMallsAnswerBringsItsCountAndItsWallet) {
  int32_t count = 0;
  const auto check = [&](auto reply) {
    reply.userMallInfo = {.seq = 1, .mallSeq = 900, .buyCount = ++count};
    reply.walletInfo = player().wallet, reply.walletInfo.gold_value = count;
    tell(reply);
    EXPECT_EQ(allMall().userInfo({.seq = 900}).buyCount, count) << reply.ID;
    EXPECT_EQ(global().WalletInfo.gold_value, count) << reply.ID;
  };
  check(P_GC_BUY_VEY_MALL()), check(P_GC_BUY_MILEAGE_OLDMALL()), check(P_GC_BUY_MILEAGE_MALL());
  check(P_GC_BUY_TOPAZ_MALL()), check(P_GC_BUY_WALLET_MALL()), check(P_GC_BUY_BANNER_MALL());
  check(P_GC_BUY_RECOMMEND_MALL());
}

struct Shelf : engine::Component {
  Rows<ITEM_mileage_oldmall> products{this, "products", ITEM_mileage_oldmall::templatePath};
};
const engine::ComponentClass<Shelf> shelf{"MileageShelfOfTests"};

TEST_F(Malls, AProductOfTheOldMallIsBoughtUntilItIsSoldOut) {
  MALL_INFO entry = allMall().GetMallInfoList(MALL_TYPE_MILEAGE_OLD, 0).at(0);
  entry.buyLimit = 1, entry.endDate = now() + 5000;
  servers().replace([entry](servers::Player& player, const P_CG_BUY_MILEAGE_OLDMALL&) {
    P_GC_BUY_MILEAGE_OLDMALL reply;
    reply.walletInfo = player.wallet;
    reply.userMallInfo = servers::countPurchase(player, entry);
    player.send(reply);
  });
  const auto sample = engine::assets::instantiate("Prefab/MILEAGE_ROWS_SAMPLE",
                                                  GUIManager::Instance()->_goCurrentRootUI.get());
  auto& rows = sample->getOrAdd<Shelf>().products;
  rows.set({{&tables()._mileageOldMallMap.find(0)[0], entry, entry.endDate}});
  pass(0.2), picture("old_mall_row");
  tap("Pivot/btn_Price"), tap("btn_ok");
  rows.refresh();
  EXPECT_TRUE(sees("limit/cover"));
  EXPECT_FALSE(sees("Pivot/btn_Price"));
}

}  // namespace
