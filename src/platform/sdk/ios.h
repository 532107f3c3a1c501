// Facades whose native side only the builds for iOS and for Steam have.
#pragma once

#include <cstdint>
#include <functional>

namespace Tessly::IOS {

enum AuthorizationStatus : int32_t { NOT_DETERMINED, RESTRICTED, DENIED, AUTHORIZED, NOT_SUPPORT };

int32_t TrackingAuthorizationStatus();  // NOT_SUPPORT elsewhere
void RequestTrackingAuthorization(std::function<void(int32_t status)> callback);

}  // namespace Tessly::IOS

namespace Tessly::Steam {
bool IsOverlayEnabled();  // true elsewhere
}
