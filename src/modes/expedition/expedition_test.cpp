#include "net/messages/expedition.h"

#include "modes/expedition/expedition_manager.h"
#include "platform/front/local_push.h"
#include "rules/alert_marks.h"
#include "testing/playing.h"

namespace {

struct Expedition : Playing {
  Expedition() { startsByItself = false; }
};

TEST_F(Expedition, TheLoginLearnsOfItAndOfAllPurchases) {
  servers().replace([](servers::Player& who, const P_CG_EXPEDITION_INFO&) {
    P_GC_EXPEDITION_INFO reply;
    reply.info.endTime = who.servers.clock.now() + 3600;
    who.send(reply);
  });
  servers().replace([](servers::Player& who, const P_CG_REFRESH_EXPEDITION_SHOP_BUY_LIST& request) {
    P_GC_REFRESH_EXPEDITION_SHOP_BUY_LIST page;
    page.reqPageNum = request.reqPageNum, page.maxPageNum = 1;
    page.productList.fill({.productID = 7, .buyCount = request.reqPageNum + 1});
    who.send(page);
  });
  start(), pass(1);
  EXPECT_GT(reminderFacts().expeditionEndTime, servers().clock.now());
  ASSERT_EQ(expedition()._userExpeditionShopList.size(), 1u);
  EXPECT_EQ(expedition()._userExpeditionShopList[0].buyCount, 2);
}

TEST_F(Expedition, WhoeverIsBackIsMarked) {
  start();
  EXPECT_FALSE(isMarked(Mark::miniGame));
  expedition().setUsrExpeditionInfo({.endTime = servers().clock.now() - 1});
  EXPECT_TRUE(isMarked(Mark::miniGame));
}

}  // namespace
