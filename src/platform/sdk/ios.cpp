/*
 * Asks the iOS and Steam plugins and chooses a fallback when the reply is not of the expected
 * kind.
 */
#include "platform/sdk/ios.h"

#include "platform/sdk/plugin.h"

namespace Tessly {

namespace {
constexpr PrivateTessly::Plugin iosPlugin{"IOSPlugin"}, steamPlugin{"SteamPlugin"};
}

int32_t IOS::TrackingAuthorizationStatus() {
  const bridge::Value status = iosPlugin.call("TrackingAuthorizationStatus");
  // Any reply that is not an int32_t, an empty one included, becomes NOT_SUPPORT.
  return std::holds_alternative<int32_t>(status) ? std::get<int32_t>(status) : NOT_SUPPORT;
}

void IOS::RequestTrackingAuthorization(std::function<void(int32_t)> callback) {
  iosPlugin.ask("RequestTrackingAuthorization", [callback](const PrivateTessly::BaseResult& answer) {
    if (callback) callback(answer.Data["status"].toInt());
  });
}

// Only an explicit false counts as off; a reply of another type differs from it and gives true.
bool Steam::IsOverlayEnabled() { return steamPlugin.call("IsOverlayEnabled") != bridge::Value(false); }

}  // namespace Tessly
