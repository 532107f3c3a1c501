// The log SDK: reports the player's way through the game to the maker's collector, and tells what it knows of
// the device.
#pragma once

#include "platform/sdk/json.h"

namespace Brevant::CommonLog {

// clang-format off
enum class MARKET : int32_t {
  // These numbers go to the plugin as they are and have gaps, so a new market needs its own
  // explicit number and the present ones must not be renumbered.
  GOOGLE = 1, APPLE = 2, N_STORE = 4, ONE_STORE = 5, CHINA360 = 11, BAIDU = 12, XIAOMI = 13, WANDOUJIA = 15,
  HUAWEI = 17, MYCARD = 21, FACEBOOK_GAME_ROOM = 23, AMAZON = 27, KAKAO_GAMES = 28, WEBGL = 29,
  MAC_APPSTORE = 30, BREVANT = 33, FACEBOOK_CLOUD = 39, NDREAM = 42, STEAM = 102, RUSSIA_101XP = 109
};
// clang-format on
enum class AUTH_TYPE : int32_t { TESSLY = 1, WWM = 2, RUSSIA_101XP = 10 };
// REVIEW is 2 and LIVE is 3 by counting on from QA. A name inserted between them would shift the
// ones after it and select another server.
enum class LOG_SERVER : int32_t { QA = 1, REVIEW, LIVE };
// Counts on from 1 up to CONSOLE at 4. GetPlatformDeviceType turns the plugin's number into this
// type, so the order matters.
enum class PLATFORM_DEVICE_TYPES : int32_t { MOBILE = 1, PC, WEB, CONSOLE };
// Made with the macro instead of a plain enum because Initialize sends the result of
// Tessly::nameOf; renaming an entry would change what is sent.
TESSLY_ENUM(SUPPORTS, FIREBASE = 1)

}  // namespace Brevant::CommonLog

namespace BrevantCommonLog {

using namespace Brevant::CommonLog;
using Text = const std::string&;
using Providers = std::optional<std::vector<SUPPORTS>>;

inline constexpr const char* BREVANT_COMMON_LOG_VERSION = "2.2.4";

void Initialize(int32_t gameID, MARKET marketID, AUTH_TYPE authTypeID, int32_t gCode,
                const Providers& providers, LOG_SERVER targetServer, bool showConsoleLog);
// Takes bare numbers, for a market or sign-in type that has no enumerator; the overload above ends
// up here.
void Initialize(int32_t gameID, int32_t marketID, int32_t authTypeID, int32_t gCode,
                const Providers& providers, LOG_SERVER targetServer, bool showConsoleLog);
void SetTracker(int32_t mmpType, Text mmpID);
void SetSecondTracker(int32_t mmpType, Text mmpID);
void SetGameBuildVersion(Text gameBuildVersion);

void TrackerEventFunnelInstallGame();
void TrackerEventFunnelInitializeStart();
void TrackerEventFunnelDownloadStart();
void TrackerEventFunnelDownloadEnd();
void TrackerEventFunnelInitializeEnd();
void TrackerEventFunnelPolicyStart();
void TrackerEventFunnelPolicyShowUI();
void TrackerEventFunnelPolicyEnd();
void TrackerEventFunnelAuthStart();
void TrackerEventFunnelAuthShowUI();
void TrackerEventFunnelAuthEnd();
void TrackerEventFunnelInGame();
void TrackerEventFunnelTutorialStart();
void TrackerEventFunnelTutorialEnd();
void TrackerEventFunnelKpi(int32_t eventID, Text eventName);

void TrackerEventChangeUserInfo(int32_t worldID, Text gameServerID, std::optional<int32_t> gameUserLevel,
                                Text authUserKey, Text gameUserKey, Text gameSubUserKey);
void TrackerEvent(Text eventName, const boost::json::object& values);
void TrackerEventGamePlayStart();
void TrackerEventGamePlayEnd();
void TrackerEventLogout();

PLATFORM_DEVICE_TYPES GetPlatformDeviceType();
std::string GetTrackerID();
// Empty when the plugin reports -1 or gives no int32_t.
std::optional<int32_t> GetMMPType();
std::string GetDeviceOsVersion();
std::string GetDeviceModel();
std::string GetDeviceUDID();
std::string GetDeviceADID();

// The tracking prompt of iOS. Without a helper these do nothing, and the status is 0.
namespace IOS {

// Implemented outside and used through a borrowed pointer. The protected destructor keeps anyone
// from deleting a helper through this interface, so it stays with its owner.
class IBrevantCommonLogATTHelper {
 public:
  virtual int32_t TrackingAuthorizationStatus() = 0;
  // Takes an ID instead of a function: the implementation has to deliver the status through
  // CallbackManager under this ID, or the caller's callback never runs.
  virtual void RequestTrackingAuthorization(Text callbackID) = 0;
  virtual void TrackerEventFunnelATTShowUI() = 0;
  virtual void TrackerEventFunnelATTAllow() = 0;
  virtual void TrackerEventFunnelATTDeny() = 0;

 protected:
  ~IBrevantCommonLogATTHelper() = default;
};
// Has to come before the functions below to have an effect on them. The helper must live until it
// is replaced or null is passed.
void useHelper(IBrevantCommonLogATTHelper* helper);

int32_t TrackingAuthorizationStatus();
void RequestTrackingAuthorization(std::function<void(int32_t status)> callback);
void TrackerEventFunnelATTShowUI();
void TrackerEventFunnelATTAllow();
void TrackerEventFunnelATTDeny();

}  // namespace IOS

}  // namespace BrevantCommonLog
