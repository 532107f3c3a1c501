#include "app/settings_of_account.h"

#include "core/saved.h"
#include "data/tables/data_manager.h"

void useSettingsOf(int64_t account) {
  // Whose settings have nothing before their keys: one account's do, as older versions wrote them.
  const DeviceSaved<int64_t> plain{"SETTINGS_OWNER"};
  const DeviceSaved<std::string> place{ownSettings};
  if (plain == 0) plain.set(account);
  place.set(plain == account ? "" : "@" + std::to_string(account) + "/");
  DataManager::get().LoadLocalTutorials();
}
