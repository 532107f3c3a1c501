#include "app/settings_of_account.h"

#include <set>

#include "app/account_saved.h"
#include "app/patch_version.h"
#include "app/remembered.h"
#include "core/resource_manager.h"
#include "data/tables/data_manager.h"
#include "engine/device.h"

namespace {

constexpr auto firstAccount = "SETTINGS_OWNER";

// The numbers of all but the first, from the beginnings of their keys.
std::set<std::string> otherAccounts() {
  std::set<std::string> accounts;
  engine::settings::removeIf([&accounts](const std::string& key) {
    if (key.starts_with('@')) accounts.insert(key.substr(1, key.find('/') - 1));
    return false;
  });
  return accounts;
}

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

  // Those of the first account stand among the device's, where `AccountSaved` of all accounts stand, too.
  const std::string closed = withAccount("{account}");
  const std::set<std::string> others = otherAccounts();
  engine::settings::removeIf([&](const std::string& key) {
    const auto names = [mark = key.substr(0, key.find('/'))](const std::string& account) {
      return mark.starts_with(account + '_') || mark.ends_with('_' + account);
    };
    if (key.starts_with('@')) return !own.empty() && key.starts_with(own);
    if (names(closed)) return true;
    return own.empty() && std::ranges::none_of(others, names) && key != firstAccount &&
           !key.starts_with("LOGIN_SERVICE_");
  });
  storedLanguage.forget();
  engine::settings::setText(engine::device::idSetting, device);
  for (const auto& [one, value] : kept) one.set(value);
  // Korean is not kept: the next start takes the language of the device.
  if (!language.empty() && language != "kr") storedLanguage.set(language);
}
