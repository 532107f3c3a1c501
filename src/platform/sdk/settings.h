// How the platform's SDK is configured.
#pragma once

#include "data/tables/store_front.h"
#include "platform/sdk/auth_providers.h"

namespace Tessly::Common {
using Market = ::Market::Type;
TESSLY_ENUM(Server, QA, REVIEW, LIVE)
TESSLY_ENUM(LogLevel, DEBUG = 1, RELEASE)
}  // namespace Tessly::Common

namespace PrivateTessly {

// Read at first use from "TesslySettings.json" among the shipped files, under the members' names. Without
// that file the defaults hold. Changes are not written back.
struct TesslySettingsImpl {
  using Platform = Tessly::Settings::Platform;
  using AuthProviderDictionary = std::vector<Tessly::Auth::AuthProvider>;  // at most one of a type

  static constexpr const char* SDK_VERSION = "2.53.0";
  static constexpr const char* TesslyProjectAssetName = "TesslySettings";
  static TesslySettingsImpl& Instance();
  static TesslySettingsImpl read(const Tessly::Json& asset);

  void addAuthProvider(const Tessly::Auth::AuthProvider& authProvider);
  AuthProviderDictionary& getAuthProvider(Platform platform);  // Windows' for an unknown platform
  AuthProviderDictionary getAuthProviderWithCopy(Platform platform) { return getAuthProvider(platform); }
  void setAuthProvider(Platform platform, AuthProviderDictionary table);
  void RemoveAuthProvider(Platform platform, Tessly::Settings::AuthProviderType key);
  void AllRemoveAuthProvider();

  Tessly::Common::LogLevel LogMode = Tessly::Common::LogLevel::RELEASE;
  std::string ClientSecretKey;
  int32_t GameCode = -1;
  std::string AppName, PackageName, AppVersion;
  int32_t SelectAOSMarket = Market::GOOGLE;
  bool EnableChinaBuild = false;
  bool EnableMobileAds = false;
  std::string MobileAdsAOSAppID, MobileAdsiOSAppID;
  bool EnableMax = false;
  std::string MaxSDKKey;
  AuthProviderDictionary _aosAuthProviders, _iosAuthProviders, _windowsAuthProviders, _webGLAuthProviders;
};

}  // namespace PrivateTessly

namespace Tessly::Settings {

const std::string& AppName();
const std::string& PackageNames();
const std::string& AppVersion();
std::string& ClientSecretKey();
int32_t& GameCode();
Common::LogLevel& LogMode();
Common::Market SelectMarket();
bool ChinaBuild();
std::optional<std::vector<Auth::AuthProvider>> AuthProviders();  // Android's; none in place of an empty list

void SetActiveMarket(Common::Market market);
Common::Market GetMarketType();

}  // namespace Tessly::Settings
