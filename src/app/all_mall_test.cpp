#include "app/all_mall.h"

#include "core/time_manager.h"
#include "servers/malls.h"
#include "testing/playing.h"

namespace {

using enum Define::MALL_TYPE::Type;

struct AllMalls : Playing {};

TEST_F(AllMalls, TwoLoadsAtOnceListNothingTwice) {
  servers().replace("/misc/MiscMallInfoAll", [](const servers::WebRequest&) {
    const boost::json::object mall{{"stringIndex", "lobby_offers"}};
    return servers::success({{"lobbyMallInfo", boost::json::array{mall}}});
  });
  AllMall::SendGetAllMallList();
  AllMall::SendGetAllMallList();
  pass(1);
  EXPECT_EQ(allMall()._lstLobbyMallInfo.size(), 1u);
}

TEST_F(AllMalls, OnlyWhatIsInsideItsWindowIsOnSale) {
  const int64_t now = ::now();
  for (const auto [start, end, onSale] : {std::tuple<int64_t, int64_t, bool>{-1, -1, true},
                                          {-1, 0, false},
                                          {-1, -2, false},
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

TEST_F(AllMalls, ALimitedBonusGivesWayToTheLastingOne) {
  constexpr int32_t inApp = Define::PRODUCT_TYPE::PRODUCT_TYPE_IAP_LIST;
  for (const int32_t limit : {2, -1})
    allMall().AddBonusItem({.seq = 10 + limit,
                            .productType = inApp,
                            .productID = 777,
                            .limitCount = limit,
                            .startDateTime = -5,
                            .endDateTime = -5,
                            .bonusReward = {}});
  for (const bool isLimited : {true, true, false}) {
    EXPECT_EQ(allMall().GetBonusInfo(inApp, 777).isLimitBonus, isLimited);
    allMall().AddOrUpdateUserBonusInfo(inApp, 777);
  }
  EXPECT_EQ(allMall().GetBonusInfo(inApp, 777).bonusInfo->seq, 9);
  allMall()._userBonusInfoList.reset();
  EXPECT_FALSE(allMall().GetBonusInfo(inApp, 777).isLimitBonus) << "it may have been received";
}

TEST_F(AllMalls, OnlyBonusesThatRunAreOffered) {
  constexpr int32_t draws = Define::PRODUCT_TYPE::PRODUCT_TYPE_GACHA_MALL;
  for (const auto& [seq, start, end] :
       {std::tuple<int64_t, int64_t, int64_t>(1, -1, now()), {2, now() + 60, -1}, {3, now(), now() + 60}})
    allMall().AddBonusItem({.seq = seq,
                            .productType = draws,
                            .productID = 777,
                            .startDateTime = start,
                            .endDateTime = end,
                            .bonusReward = {}});
  const auto running = allMall().bonusesOf(draws, 0, 777);
  ASSERT_EQ(running.size(), 1u);
  EXPECT_EQ(running[0].seq, 3);
}

TEST_F(AllMalls, TheMallsComeWithAllPagesOfPurchases) {
  for (int64_t seq = 1001; seq <= 1045; ++seq) servers::countPurchase(player(), MALL_INFO{.seq = seq});
  restart();
  EXPECT_EQ(allMall()._lstUserMallInfo.size(), 45u);
  EXPECT_TRUE(allMall().IsExistMallInfo(MALL_TYPE_GACHA, 0));
}

}  // namespace
