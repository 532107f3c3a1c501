#include "net/messages/adverts.h"

#include "app/game_global.h"
#include "app/lobby_state.h"
#include "commerce/adverts/spot_ads.h"
#include "commerce/shared/test_mails.h"
#include "core/time_manager.h"
#include "items/owned/mailbox.h"
#include "net/messages/shop.h"
#include "session/ads_manager.h"

namespace {

struct SpotOffers : MailCount {
  void prepare() override {
    AdsManager::Initialize();
    waitUntil(AdsManager::IsLoaded);
    NetworkProcess::Send_CG_AD_MISSION_LIST();
    pass(0.5);
  }
  void enchant(int times) {
    for (int i = 0; i < times; ++i) {
      spotAds().CheckSpotAds(SpotAdsCtrl::CHAR_ENCHANT, 1);
      pass(1.5);
    }
  }
  size_t opened() { return servers().heard<P_CG_AD_MISSION_OPEN>().size(); }
};

TEST_F(SpotOffers, OneOpensAfterTheThirdTimeAndAWatchedAdvertPaysForIt) {
  enchant(2);
  EXPECT_EQ(popups(), 0);
  enchant(1);
  pass(1);
  picture("spot_offer");
  tap("btn_ad");
  tap("btn_cancel");
  pass(1);  // the advert is left early
  EXPECT_EQ(mails(), 0u);
  const size_t known = mailbox()._lstMail.size();
  const int64_t diamonds = player().wallet.cash_value;
  tap("btn_ad");
  tap("btn_ok");
  waitFor("@Ad_spot_reward_alert");
  pass(1);
  EXPECT_EQ(mails(), 2u);
  EXPECT_EQ(player().wallet.cash_value, diamonds);
  EXPECT_EQ(mailbox()._lstMail.size(), known + 2);
  EXPECT_EQ(popups(), 0);
  const auto isCounted = [this] {  // for another offer
    const size_t before = servers().heard<P_CG_AD_MISSION_VIEW>().size();
    spotAds().CheckSpotAds(SpotAdsCtrl::USE_GOLD, 1);
    pass(0.5);
    return servers().heard<P_CG_AD_MISSION_VIEW>().size() > before;
  };
  EXPECT_FALSE(isCounted()) << "there is a pause between two offers";
  TimeManager::AddTestAddTime(TimeManager::HOUR_SEC);
  EXPECT_TRUE(isCounted());
  enchant(4);
  EXPECT_EQ(opened(), 1u);
}

TEST_F(SpotOffers, DiamondsPayOnceAndARefusalKeepsTheOffer) {
  enchant(3);
  pass(1);
  const int64_t before = global().WalletInfo.cash_value;
  servers().refuse<P_CG_AD_MISSION_BUY>(PACKET_ERROR_CODE::ERROR_AD_MISSION);
  tap("btn_use");
  tap("btn_ok");
  pass(1);
  servers().restore();
  if (popups() > 1) tap("OK");
  EXPECT_EQ(mails(), 0u);
  tap("btn_use");
  tap("btn_ok");
  waitFor("@Ad_spot_reward_alert");
  EXPECT_EQ(global().WalletInfo.cash_value, before - 15);
  EXPECT_EQ(mails(), 2u);
}

TEST_F(SpotOffers, AnActionIsCountedBeforeItsPrice) {
  P_GC_BUY_VEY_MALL bought;
  bought.walletInfo = global().WalletInfo;
  bought.walletInfo.gold_value -= 100;
  player().send(bought);
  pass(0.5);
  EXPECT_TRUE(servers().heard<P_CG_AD_MISSION_VIEW>().empty());
  spotAds().CheckSpotAds(SpotAdsCtrl::BUY_RIZODUV, 1);
  pass(0.5);
  ASSERT_FALSE(servers().heard<P_CG_AD_MISSION_VIEW>().empty());
  EXPECT_EQ(servers().heard<P_CG_AD_MISSION_VIEW>().back().value, 100);
}

TEST_F(SpotOffers, WhatAMatchCostsIsCountedAfterIt) {
  WALLET_INFO before = global().WalletInfo, after = before;
  after.cash_value -= 50;
  after.cash_p_value -= 100;
  after.gold_value -= 7000;
  const SceneKind scene = std::exchange(global().currentScene, GameGlobal::SCENE::SCENE_GAME);
  spotAds().CheckSpotAds(before, after);
  global().currentScene = scene;
  EXPECT_EQ(lobbyState()._dicCheckIngameSpotAds[SpotAdsCtrl::USE_CASH], 150);
  EXPECT_TRUE(servers().heard<P_CG_AD_MISSION_VIEW>().empty());
  go(SCENE_CHARACTER);
  go(SCENE_LOBBY);
  waitUntil([this] { return !servers().heard<P_CG_AD_MISSION_VIEW>().empty(); });
  EXPECT_EQ(servers().heard<P_CG_AD_MISSION_VIEW>()[0].value, 7000)
      << "a mission asks for gold, none for diamonds";
}

}  // namespace
