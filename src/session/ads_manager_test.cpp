#include "session/ads_manager.h"

#include "app/game_global.h"
#include "core/sound_manager.h"
#include "net/messages/adverts.h"
#include "platform/desktop/back_end.h"
#include "platform/front/analytics.h"
#include "servers/malls.h"
#include "testing/playing.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"

namespace {

constexpr int32_t kind = ADVERTISING_TYPE::AD_GAME_END;

class Adverts : public Playing {
 protected:
  void setUpAdverts() {
    held_ = mails();
    AdsManager::Initialize();
    waitUntil([] { return AdsManager::CanAds(kind); });
    pass(0.2);
  }
  void offer() {
    AdsManager::ShowAds(PopupManager::Instance(), AdsManager::claim(kind, [this](auto&) { ++paid; }));
  }
  size_t claims() { return servers().heard<P_CG_USE_ADVERTISING>().size(); }
  size_t mails() { return player().state<servers::Mailbox>().mails.size() - held_; }
  int paid = 0;

 private:
  size_t held_ = 0;
};

TEST_F(Adverts, AWatchedOnePaysAndAnAbortedOneDoesNot) {
  setUpAdverts();
  AttributionController::make().Init();
  std::vector<std::string> reports;
  const auto listening = AttributionController::instance()->sent.listen(
      [&](const std::string& name, const AttributionController::Values& told) {
        if (told.contains("af_adrev_ad_type")) reports.push_back(name + ' ' + told.at("af_adrev_ad_type"));
      });
  offer();
  offer();
  waitFor("not a real advert");
  pass(0.5);
  picture("stand_in_advert");
  EXPECT_TRUE(SoundManager::MuteBGM());
  tap("btn_cancel");
  pass(1);
  EXPECT_EQ(claims(), 0u);
  EXPECT_FALSE(SoundManager::MuteBGM());
  const auto clicks = reports.size();
  EXPECT_EQ(std::ranges::count(reports, "af_ad_view AD_GAME_END"), 0) << "it was left early";
  offer();
  tap("btn_ok");
  waitUntil([this] { return paid == 1; });
  EXPECT_EQ(reports.size(), clicks + 2);
  EXPECT_EQ(reports.back(), "af_ad_view AD_GAME_END");
  EXPECT_EQ(mails(), 1u);

  offer();
  tap("btn_ok");
  waitFor(text::of("error_receive_AD"));  // too soon for the server
  EXPECT_EQ(paid, 1);
  global().ownRecords()._ads.Clear();
  AdsManager::Send_CG_ADVERTISING_LIST();
  waitUntil([] { return global()._ads.GetUserAdvertisingInfoOrNull(kind); });
  EXPECT_EQ(global()._ads.GetUserAdvertisingInfoOrNull(kind)->currentCount, 1);
}

TEST_F(Adverts, FailuresAreToldAndThePassNeedsNoAdvert) {
  desktop::replace("MobileAdsPlugin.LoadRewardedAd", desktop::failure(3));
  setUpAdverts();
  desktop::restore();
  offer();
  waitFor("still loading");
  waitUntil(AdsManager::IsLoaded);
  desktop::replace("MobileAdsPlugin.ShowRewardedAd", desktop::failure(3));
  offer();
  waitFor(text::of("error_receive_AD"));
  EXPECT_FALSE(SoundManager::MuteBGM() || AdsManager::IsOpen());
  EXPECT_EQ(claims(), 0u);
  global().ownRecords()._ads.SetUserAdvertisingInfo(
      {.type = ADVERTISING_TYPE::AD_FREE, .resetTime = INT64_MAX});
  offer();
  waitUntil([this] { return paid == 1; });
}

TEST_F(Adverts, ThePassStandsWhileItsListIsBegunAnewAgainAndAgain) {
  constexpr int32_t pass = ADVERTISING_TYPE::AD_FREE;
  const auto answer = [this](int32_t lastPage) {
    servers().replace([=](servers::Player& player, const P_CG_ADVERTISING_LIST& asked) {
      if (asked.reqPageNum > lastPage) return;  // the answer is lost
      P_GC_ADVERTISING_LIST page;
      page.reqPageNum = asked.reqPageNum;
      page.maxPageNum = 1;
      page.list[0] = {.type = asked.reqPageNum == 0 ? kind : pass, .resetTime = INT64_MAX};
      player.send(page);
    });
  };
  const auto isKnown = [](int32_t type) {
    return global()._ads.GetUserAdvertisingInfoOrNull(type) != nullptr;
  };
  global().ownRecords()._ads.SetUserAdvertisingInfo({.type = pass, .resetTime = INT64_MAX});
  global().ownRecords()._ads.SetUserAdvertisingInfo({.type = ADVERTISING_TYPE::AD_MATCHING_CARD});
  answer(0);
  for (int times = 0; times < 3; ++times) {
    AdsManager::Send_CG_ADVERTISING_LIST();
    Playing::pass(1);
    EXPECT_TRUE(isKnown(pass));
  }
  answer(1);
  AdsManager::Send_CG_ADVERTISING_LIST();
  Playing::pass(1);
  EXPECT_TRUE(isKnown(pass) && isKnown(kind));
  EXPECT_FALSE(isKnown(ADVERTISING_TYPE::AD_MATCHING_CARD)) << "it is no longer listed";

  servers().replace([](servers::Player& player, const P_CG_ADVERTISING_LIST&) {
    player.send(P_GC_ADVERTISING_LIST{.maxPageNum = 1});  // leads back for ever
  });
  const size_t before = servers().heard<P_CG_ADVERTISING_LIST>().size();
  AdsManager::Send_CG_ADVERTISING_LIST();
  Playing::pass(3);
  EXPECT_LE(servers().heard<P_CG_ADVERTISING_LIST>().size(), before + 3);
}

struct StandInAdverts : Playing {};

// Other servers don't know the stand-in's adverts, and would pay nothing for them.
TEST_F(StandInAdverts, AreNeverShownForOtherServers) {
  servers().replace("/billing/StandInAdverts",
                    [](const servers::WebRequest&) { return servers::WebReply{.status = 404}; });
  AdsManager::Initialize();
  pass(2);
  EXPECT_FALSE(AdsManager::CanAds(ADVERTISING_TYPE::AD_BEGIN));
  EXPECT_FALSE(AdsManager::IsLoaded());
}

}  // namespace
