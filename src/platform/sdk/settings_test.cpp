#include "platform/sdk/settings.h"

#include "engine/settings.h"
#include "platform/desktop/back_end.h"
#include "platform/sdk/common.h"

namespace {

using namespace Tessly;

TEST(PlatformSettings, TakeTheirDefaultsWhereTheFileIsSilent) {
  using Store = PrivateTessly::TesslySettingsImpl;
  Store store = Store::read(Json::parse(R"({"LogMode":"DEBUG","AppName":"Pavlek","AuthProviders":[
      {"Platform":"AOS","AuthProviderType":2,"AuthProviderClientID":"token","AuthProviderID":"app"}]})"));
  EXPECT_EQ(nameOf(store.LogMode) + store.AppName, "DEBUGPavlek");
  EXPECT_EQ(std::pair(store.GameCode, store.SelectAOSMarket), std::pair(-1, 1));
  EXPECT_EQ(store.getAuthProvider(Settings::Platform::AOS).at(0).Json(),
            Auth::AuthProviderFacebook("app", "token").Json());
}

TEST(PlatformSettings, KeepOneProviderOfAType) {
  auto read = PrivateTessly::TesslySettingsImpl::read(Json::parse(R"({"AuthProviders":[
      {"Platform":"AOS","AuthProviderType":1,"AuthProviderID":"old"},
      {"Platform":"AOS","AuthProviderType":1,"AuthProviderID":"new"}]})"));
  ASSERT_EQ(read.getAuthProvider(Settings::Platform::AOS).size(), 1u);
  EXPECT_EQ(read.getAuthProvider(Settings::Platform::AOS)[0].AuthProviderID, "new");

  auto& store = PrivateTessly::TesslySettingsImpl::Instance();
  store.addAuthProvider(Auth::AuthProviderGamecenter());
  EXPECT_FALSE(Settings::AuthProviders());
  EXPECT_EQ(store.getAuthProvider(Settings::Platform::WINDOW).size(), 1u);
  store.addAuthProvider(Auth::AuthProviderGoogle("old", "old"));
  store.addAuthProvider(Auth::AuthProviderGoogle("a", "b"));
  EXPECT_EQ(engine::settings::getText("Tessly_GoogleClientID"), "a");
  Common::InitWithEditor();
  EXPECT_EQ(desktop::heard("AuthPlugin.SetAuthProviders").at(0).text(0),
            R"([{"auth_thpe_name":"GOOGLE","auth_type":"5","google_client_id":"a","google_server_id":"b"}])");
}

TEST(PlatformSettings, ThrowForAProviderOfAnUnknownType) {
  PrivateTessly::TesslySettingsImpl::Instance().addAuthProvider(
      {Settings::Platform::AOS, Settings::AuthProviderType{9}});
  EXPECT_THROW(Settings::AuthProviders(), std::invalid_argument);
}

}  // namespace
