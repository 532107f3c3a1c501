#include "platform/sdk/settings.h"

#include "core/program_state.h"
#include "engine/asset_mount.h"
#include "engine/files.h"
#include "engine/settings.h"

using PrivateTessly::TesslySettingsImpl;
using Tessly::Json;
using Tessly::Auth::AuthProvider;
using Tessly::Settings::AuthProviderType;

namespace {

std::optional<TesslySettingsImpl> instance;
Tessly::Common::Market marketType = Market::APPLE_STORE;
const ProgramState forgotten{[] {
  instance.reset();
  marketType = Market::APPLE_STORE;
}};

TesslySettingsImpl& store() { return TesslySettingsImpl::Instance(); }

// One that is there already under its type only gets the new values.
void put(TesslySettingsImpl::AuthProviderDictionary& table, const AuthProvider& provider) {
  const auto kept = std::ranges::find(table, provider.AuthProviderType, &AuthProvider::AuthProviderType);
  if (kept == table.end()) return table.push_back(provider);
  kept->AuthProviderClientID = provider.AuthProviderClientID;
  kept->AuthProviderID = provider.AuthProviderID;
}

}  // namespace

namespace PrivateTessly {

TesslySettingsImpl& TesslySettingsImpl::Instance() {
  if (!instance) {
    const auto file =
        engine::files::read(engine::assets::streamingFolder() + "/" + TesslyProjectAssetName + ".json");
    instance = read(file ? Json::parse(std::string(file->begin(), file->end())) : Json());
  }
  return *instance;
}

TesslySettingsImpl TesslySettingsImpl::read(const Json& asset) {
  TesslySettingsImpl made;
  made.LogMode = asset["LogMode"].constant<Tessly::Common::LogLevel>().value_or(made.LogMode);
  made.ClientSecretKey = asset["ClientSecretKey"].text();
  if (asset["GameCode"].exists()) made.GameCode = asset["GameCode"].toInt();
  made.AppName = asset["AppName"].text();
  made.PackageName = asset["PackageName"].text();
  made.AppVersion = asset["AppVersion"].text();
  if (asset["SelectAOSMarket"].exists()) made.SelectAOSMarket = asset["SelectAOSMarket"].toInt();
  made.EnableChinaBuild = asset["EnableChinaBuild"].toBool();
  made.EnableMobileAds = asset["EnableMobileAds"].toBool();
  made.MobileAdsAOSAppID = asset["MobileAdsAOSAppID"].text();
  made.MobileAdsiOSAppID = asset["MobileAdsiOSAppID"].text();
  made.EnableMax = asset["EnableMax"].toBool();
  made.MaxSDKKey = asset["MaxSDKKey"].text();
  for (const Json& entry : asset["AuthProviders"].elements()) {
    const Platform platform = entry["Platform"].constant<Platform>().value_or(Platform{});
    put(made.getAuthProvider(platform),
        {platform, entry["AuthProviderType"].constant<AuthProviderType>().value_or(AuthProviderType{}),
         entry["AuthProviderClientID"].text(), entry["AuthProviderID"].text()});
  }
  return made;
}

void TesslySettingsImpl::addAuthProvider(const AuthProvider& authProvider) {
  const AuthProviderType type = authProvider.AuthProviderType;
  put(getAuthProvider(authProvider.Platform), authProvider);
  if (type == AuthProviderType::FACEBOOK)
    engine::settings::setText("Tessly_FaceBookAppID", authProvider.AuthProviderID);
  else if (type == AuthProviderType::GOOGLE)
    engine::settings::setText("Tessly_GoogleClientID", authProvider.AuthProviderClientID);
  else
    return;
  engine::settings::save();
}

TesslySettingsImpl::AuthProviderDictionary& TesslySettingsImpl::getAuthProvider(Platform platform) {
  if (platform == Platform::AOS) return _aosAuthProviders;
  if (platform == Platform::IOS) return _iosAuthProviders;
  return platform == Platform::WEB_GL ? _webGLAuthProviders : _windowsAuthProviders;
}

void TesslySettingsImpl::setAuthProvider(Platform platform, AuthProviderDictionary table) {
  getAuthProvider(platform) = std::move(table);
}

void TesslySettingsImpl::RemoveAuthProvider(Platform platform, AuthProviderType key) {
  std::erase_if(getAuthProvider(platform), [&](const auto& kept) { return kept.AuthProviderType == key; });
}

void TesslySettingsImpl::AllRemoveAuthProvider() {
  _aosAuthProviders = _iosAuthProviders = _windowsAuthProviders = _webGLAuthProviders = {};
}

}  // namespace PrivateTessly

namespace Tessly::Settings {

const std::string& AppName() { return store().AppName; }
const std::string& PackageNames() { return store().PackageName; }
const std::string& AppVersion() { return store().AppVersion; }
std::string& ClientSecretKey() { return store().ClientSecretKey; }
int32_t& GameCode() { return store().GameCode; }
Common::LogLevel& LogMode() { return store().LogMode; }
Common::Market SelectMarket() { return static_cast<Common::Market>(store().SelectAOSMarket); }
bool ChinaBuild() { return store().EnableChinaBuild; }

std::optional<std::vector<Auth::AuthProvider>> AuthProviders() {
  std::vector<AuthProvider> providers;
  for (const auto& kept : store().getAuthProvider(Platform::AOS)) providers.push_back(kept.GetAuthProvider());
  return providers.empty() ? std::nullopt : std::optional(providers);
}

void SetActiveMarket(Common::Market market) { marketType = market; }
Common::Market GetMarketType() { return marketType; }

}  // namespace Tessly::Settings
