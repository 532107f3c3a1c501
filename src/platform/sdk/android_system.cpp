/*
 * Each function makes one bridge call on "System"; questions are answered from the returned value,
 * and requests without an answer return nothing to the caller.
 */
#include "platform/sdk/android_system.h"

#include "engine/device.h"
#include "platform/bridge.h"

int32_t androidApiLevel() { return static_cast<int32_t>(bridge::integer(bridge::call("System", "SDK_INT"))); }

bool hasSystemFeature(const std::string& feature) {
  return bridge::flag(bridge::call("System", "hasSystemFeature", feature));
}

bool openInBrowser(const std::string& url) { return bridge::flag(bridge::call("System", "openURL", url)); }

bool shareFile(const std::string& path, const std::string& text) {
  return bridge::flag(bridge::call("System", "shareFile", path, text));
}

bool hasPermission(const std::string& permission) {
  return bridge::flag(bridge::call("System", "hasPermission", permission));
}

// Reports no outcome, so the caller has to ask hasPermission again afterwards.
void askForPermission(const std::string& permission) {
  bridge::call("System", "requestPermission", permission);
}

void openApplicationSettings() {
  constexpr int32_t asNewTask = 0x10000000;
  // The package URI picks whose page opens: an id of "com.example.game" gives
  // "package:com.example.game".
  bridge::call("System", "startActivity", "android.settings.APPLICATION_DETAILS_SETTINGS",
               "package:" + engine::device::application().id, "android.intent.category.DEFAULT", asNewTask);
}
