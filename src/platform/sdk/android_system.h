// The few things that the game asks of the device's own system, past the SDKs.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

int32_t androidApiLevel();
bool hasSystemFeature(const std::string& feature);
// A desktop has this feature, and no phone: the account's screen only tells where the account is kept.
inline constexpr const char* withoutAccountLinks = "pavlek.without_account_links";
inline bool canLinkAccounts() { return !hasSystemFeature(withoutAccountLinks); }
bool openInBrowser(const std::string& url);
bool shareFile(const std::string& path, const std::string& text);  // whether the share sheet took it
// These two take whole names: "android.permission.READ_EXTERNAL_STORAGE".
bool hasPermission(const std::string& permission);
void askForPermission(const std::string& permission);  // the game is paused behind the system's dialog
void openApplicationSettings();

namespace PrivateTessly::TesslyAndroidHelper {
// Runs a task on the thread of the current activity. On a desktop that is the main thread, so at once.
inline void runOnUiThread(const std::function<void()>& task) { task(); }
}  // namespace PrivateTessly::TesslyAndroidHelper
