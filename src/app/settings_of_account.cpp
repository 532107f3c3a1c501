#include "app/settings_of_account.h"

#include "app/account_saved.h"
#include "app/patch_version.h"
#include "app/remembered.h"
#include "core/resource_manager.h"
#include "data/tables/data_manager.h"
#include "engine/device.h"

namespace {

constexpr auto firstAccount = "SETTINGS_OWNER";

}  // namespace

void useSettingsOf(int64_t account) {
  // The keys of the device's first account have no prefix: older versions, which kept one set of settings, wrote
  // them so.
  const DeviceSaved<int64_t> first{firstAccount};
  const DeviceSaved<std::string> prefix{ownSettings};
  if (first == 0) first.set(account);
  prefix.set(first == account ? "" : "@" + std::to_string(account) + "/");
  DataManager::get().LoadLocalTutorials();
}

void forgetSettingsOfAccount() {
  using namespace StoredSettingKeys;
  const std::string own = DeviceSaved<std::string>{ownSettings};
  std::string language = storedLanguage.exists() ? storedLanguage.get() : "";
  // Codes that only older versions know.
  if (language == "de" || language == "fr" || language == "vn") language = "en";
  std::vector<std::pair<DeviceSaved<int32_t>, int32_t>> kept;
  for (const auto& one :
       {remembered::localPush, REQUEST_ADDITIONAL_VERSION, SAVED_ADDITIONAL_VERSION, SAVED_PATCH_VERSION})
    if (one.exists()) kept.emplace_back(one, one);
  const std::string device = engine::device::id();  // servers recognise the device by it

  // Those of the first account stand among the device's, and `AccountSaved` begin or end with their account's number.
  const std::string first = withAccount("{account}_"), last = withAccount("_{account}");
  constexpr auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
  engine::settings::removeIf([&](const std::string& key) {
    if (key.starts_with('@')) return !own.empty() && key.starts_with(own);
    if (key.starts_with(first) || key.ends_with(last)) return true;
    if (!own.empty()) return false;
    const bool isOfOther = !key.empty() && (isDigit(key.front()) || isDigit(key.back()));
    return !isOfOther && key != firstAccount && !key.starts_with("LOGIN_SERVICE_");
  });
  storedLanguage.forget();
  engine::settings::setText(engine::device::idSetting, device);
  for (const auto& [one, value] : kept) one.set(value);
  // Korean is not kept: the next start takes the language of the device.
  if (!language.empty() && language != "kr") storedLanguage.set(language);
}
