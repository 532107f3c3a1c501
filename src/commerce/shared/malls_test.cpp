#include "servers/malls.h"

#include "app/event_states.h"
#include "app/game_global.h"
#include "commerce/shared/mileage_rows.h"
#include "core/time_manager.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/broker.h"
#include "items/owned/inventory.h"
#include "net/messages/jackpot.h"
#include "net/messages/lobby_events.h"
#include "net/messages/shop.h"
#include "servers/draws.h"
#include "servers/servers.h"
#include "testing/playing.h"
#include "ui/gui_manager.h"

namespace {

using enum Define::MALL_TYPE::Type;

class Malls : public Playing {
 protected:
  template <class Message>
  void tell(Message message) {
    message.type = Message::ID;
    player().send(message), pass(0.3);
  }
};

TEST_F(Malls, OnlyWhatIsInsideItsWindowIsOnSale) {
  const int64_t now = TimeManager::GetCurrntUTCTime();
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
                            .endDateTime = -1});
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
    for (const GACHA_MALL_INFO& product : DataManager::get()._gachaMallMap.find(mall))
      for (const int32_t table : servers::tablesOf(mall, product))
        EXPECT_FALSE(servers::prizesOf(mall, table).empty()) << product.productID;
}

TEST_F(Malls, TheSecondCardEndsAPairAndTheJackpotIsAnnounced) {
  USER_MATCHING_CARD_INFO& board = eventStates().UserMatchingCardInfo = {.remainCount = 3};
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

struct Shelf : engine::Component {
  Rows<ITEM_mileage_oldmall> products{this, "products", ITEM_mileage_oldmall::templatePath};
};
const engine::ComponentClass<Shelf> shelf{"MileageShelfOfTests"};

TEST_F(Malls, AProductOfTheOldMallIsBoughtUntilItIsSoldOut) {
  MALL_INFO entry = allMall().GetMallInfoList(MALL_TYPE_MILEAGE_OLD, 0).at(0);
  entry.buyLimit = 1, entry.endDate = TimeManager::GetCurrntUTCTime() + 5000;
  servers().replace([entry](servers::Player& player, const P_CG_BUY_MILEAGE_OLDMALL&) {
    P_GC_BUY_MILEAGE_OLDMALL reply;
    reply.walletInfo = player.wallet;
    reply.userMallInfo = servers::countPurchase(player, entry);
    player.send(reply);
  });
  const auto sample = engine::assets::instantiate("Prefab/MILEAGE_ROWS_SAMPLE",
                                                  GUIManager::Instance()->_goCurrentRootUI.get());
  auto& rows = sample->getOrAdd<Shelf>().products;
  rows.set({{&DataManager::get()._mileageOldMallMap.find(0)[0], entry, entry.endDate}});
  pass(0.2), picture("old_mall_row");
  tap("Pivot/btn_Price"), tap("btn_ok");
  rows.refresh();
  EXPECT_TRUE(sees("limit/cover"));
  EXPECT_FALSE(sees("Pivot/btn_Price"));
}

}  // namespace
