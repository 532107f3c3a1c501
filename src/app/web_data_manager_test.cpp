#include "app/web_data_manager.h"

#include "core/build_setting.h"
#include "core/time_manager.h"
#include "net/messages/lobby.h"
#include "rules/event_times.h"
#include "testing/log_watch.h"
#include "testing/playing.h"

namespace {

using boost::json::array;
using boost::json::object;
using servers::WebRequest;

struct WebData : Playing {
  WebData() { startsByItself = false; }
  static WebDataManager& held() { return WebDataManager::instance(); }
  void answer(const std::string& path, object body) {
    servers().replace(path, [body](const WebRequest&) { return servers::success(body); });
  }
};

TEST_F(WebData, ComesWithTheLoginAndAgainWhenItIsOutdated) {
  answer("/misc/MiscUserGuidePopup",
         {{"lstUserGuidePopup",
           array{object{{"bannerGroup", 2}}, object{{"bannerGroup", -1}}, object{{"bannerGroup", 2}}}}});
  start();
  EXPECT_EQ(held()._lstUserGuidePopup.size(), 3u);
  ASSERT_NE(held().GetUserGuidePopupGroupList(2), nullptr);
  EXPECT_EQ(held().GetUserGuidePopupGroupList(2)->size(), 2u);
  EXPECT_EQ(held().GetUserGuidePopupGroupList(-1), nullptr);

  answer("/misc/MiscUserGuidePopup", {});
  P_GC_REFRESH_WEB_DATA outdated;
  outdated.webRefreshType = Define::WEB_REFRESH_TYPE::USER_GUIDE_POPUP;
  player().send(outdated);
  pass(1);
  EXPECT_EQ(held().GetUserGuidePopupGroupList(2), nullptr);
}

TEST_F(WebData, APromotionEndsTenMinutesEarly) {
  start();
  const int64_t end = now() + 610;
  answer("/billing/GetWebDataPromotionCharacter",
         {{"lstData", array{object{{"end_datetime", end}, {"en", 1}, {"ko", 1}}}}});
  held().LoadPromotionCharacterInfo();
  pass(1);
  EXPECT_TRUE(held().IsPromotionCharacterShowTime());
  pass(10);
  EXPECT_FALSE(held().IsPromotionCharacterShowTime());
}

TEST_F(WebData, ALocalBuildMayAskForOffersToo) {
  start();
  allowError("URL is Invalid");  // such a build has servers of its own
  BuildSetting::WebConnectType = BuildSetting::ConnectType::LOCAL;
  held().LoadPromotionCharacterInfo();
  pass(0.5);
  EXPECT_FALSE(shows("Not available packet"));
}

TEST_F(WebData, TheRankersGetTheirNames) {
  start();
  util::SendGetLadderRankerInfo();
  pass(1);
  ASSERT_TRUE(held()._ladderRankerInfo);
  ASSERT_FALSE(held()._ladderRankerInfo->ladderRankerList.empty());
  const LadderRanker& best = held()._ladderRankerInfo->ladderRankerList[0];
  EXPECT_EQ(best.ladderRound, 5);
  EXPECT_EQ(best.nickName, servers().find(best.accountSeq)->userInfo.nickName.str());
}

TEST(WebDataLookUps, FindTheRowOfAnItemAndTheNextStepOfAnEscalation) {
  using enum Define::ITEM_TYPE::Type;
  WebDataManager held;
  held._lstItemGetInfo = {{ITEM_TYPE_GOLD, -1, "", "gold"}, {ITEM_TYPE_SKILLCARD, 5, "", "card"}};
  EXPECT_EQ(held.GetItemGetInfo(ITEM_TYPE_GOLD, 1234)->itemDesc, "gold");
  ASSERT_TRUE(held.GetItemGetInfo(ITEM_TYPE_SKILLCARD, 5));
  EXPECT_EQ(held.GetItemGetInfo(ITEM_TYPE_SKILLCARD, 1234), nullptr);

  for (const int32_t step : {1, 2}) {
    ESCALATION_MALL_INFO& product = held._mapEscalationMallInfo[1].emplace_back();
    product.group = product.buyLimit = 1;
    product.isUse = true;
    product.endDate = -1;
    product.group_seq = step;
    product.productID = 6 + step;
  }
  EXPECT_EQ(held.GetEscalationMallInfoByGroup(1)->productID, 7);
  held._lstEscalationMallBuyInfo = {{.group = 1, .groupSeq = 1, .productId = 7, .buyCount = 1}};
  EXPECT_EQ(held.GetEscalationMallInfoByGroup(1)->productID, 8);
}

TEST(WebDataLookUps, TheSlotOfAMallHasItsPictures) {
  EXPECT_EQ(WebDataManager::GetImageType(Define::MALL_TYPE::MALL_TYPE_BANNER, 3), 70001);
  expectError("Not Found Mall Type");
  EXPECT_EQ(WebDataManager::GetImageType(Define::MALL_TYPE::MALL_TYPE_GACHA, 3), 20001);
}

}  // namespace
