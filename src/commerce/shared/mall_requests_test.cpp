/*
 * Plays replies and taps against a test server and checks what the player ends up with. One test
 * covers the count and wallet of each mall reply, the other a purchase whose answer comes late.
 */
#include "app/all_mall.h"
#include "app/game_global.h"
#include "core/saved.h"
#include "data/records/define.h"
#include "net/messages/gacha.h"
#include "net/messages/imprint.h"
#include "net/messages/lobby.h"
#include "net/messages/offers.h"
#include "net/messages/pets.h"
#include "net/messages/shop.h"
#include "testing/playing.h"

namespace {

struct MallRequests : Playing {};

TEST_F(MallRequests, EveryMallsAnswerBringsItsCountAndItsWallet) {
  int32_t count = 0;
  const auto check = [&](auto reply) {
    // The count grows with each call, so a value left over from the reply before cannot pass: the
    // first call expects 1, the second 2.
    reply.userMallInfo = {.seq = 1, .mallSeq = 900, .buyCount = ++count};
    // Starts from the player's present wallet, so that only the gold differs.
    reply.walletInfo = player().wallet;
    reply.walletInfo.gold_value = count;
    player().send(reply);
    pass(0.3);
    EXPECT_EQ(allMall().userInfo({.seq = 900}).buyCount, count) << reply.ID;
    EXPECT_EQ(global().WalletInfo.gold_value, count) << reply.ID;
  };
  check(P_GC_BUY_VEY_MALL());
  check(P_GC_BUY_MILEAGE_OLDMALL());
  check(P_GC_BUY_MILEAGE_MALL());
  check(P_GC_BUY_TOPAZ_MALL());
  check(P_GC_BUY_WALLET_MALL());
  check(P_GC_BUY_BANNER_MALL());
  check(P_GC_BUY_RECOMMEND_MALL());
  check(P_GC_PET_BUY_RECOMMEND_MALL());
  check(P_GC_BUY_GACHA_MALL_CHARACTER());
  check(P_GC_BUY_GACHA_MALL_SKILLCARD());
  check(P_GC_BUY_GACHA_MALL_GOODS());
  check(P_GC_BUY_GACHA_MALL_OTHER());
  check(P_GC_BUY_GACHA_MALL_IMPRINT());
}

TEST_F(MallRequests, APurchaseIsToldOnceWhereverThePlayerIsLedMeanwhile) {
  Saved<std::string>("Shop").set("seen");
  go(SCENE_SHOP);
  // Holds the answer back, so that the notice below can take the player to the lobby first.
  servers().delay<P_CG_BUY_RECOMMEND_MALL>(4);
  tap({"btn_purchase", "75"});
  tap("btn_ok");
  pass(0.5);
  P_GC_REFRESH_WEB_DATA notice;
  notice.webRefreshType = Define::WEB_REFRESH_TYPE::ALL_MALL_INFO;
  player().send(notice);
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  waitFor("@s2839");
  tap("OK");
  waitFor("purchase is complete");
  tap("OK");
  // Leaves time for a second message to appear, which would show as an open popup.
  pass(3);
  EXPECT_EQ(popups(), 0);
}

}  // namespace
