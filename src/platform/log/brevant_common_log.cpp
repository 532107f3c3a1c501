/*
 * Forwards log reports to the native plugin, naming each method by a string and reducing the
 * arguments to numbers, flags and text. Questions about the device go the same way, and numeric
 * ones fall back to a given value when the plugin returns no int32_t. The tracking prompt of iOS
 * takes another path: it goes to a helper that useHelper has to set first, and its answer returns
 * through CallbackManager.
 */
#include "platform/log/brevant_common_log.h"

#include "core/program_state.h"
#include "platform/log/callback_manager.h"
#include "platform/sdk/plugin.h"

namespace BrevantCommonLog {

namespace {

constexpr PrivateTessly::Plugin plugin{"BrevantCommonLogPlugin"};
// Stands for "none" in both directions: sent for a missing user level, and read as a missing MMP
// type. A real -1 can't be told apart from it.
constexpr int32_t noValue = -1;

// Borrowed, not owned: whoever passes the helper has to keep it alive for as long as it is set
// here.
IOS::IBrevantCommonLogATTHelper* attHelper = nullptr;
const ProgramState forgotten{[] { attHelper = nullptr; }};

// The plugin's answer can hold several types. An empty one, a text or a number of another width
// gives `otherwise`; nothing is converted.
int32_t ask(const char* method, int32_t otherwise) {
  const bridge::Value value = plugin.call(method);
  return std::holds_alternative<int32_t>(value) ? std::get<int32_t>(value) : otherwise;
}

}  // namespace

void Initialize(int32_t gameID, MARKET marketID, AUTH_TYPE authTypeID, int32_t gCode,
                const Providers& providers, LOG_SERVER targetServer, bool showConsoleLog) {
  // The casts select the overload that takes numbers. Without them the enums would match this same
  // function again, and it would call itself without end.
  Initialize(gameID, static_cast<int32_t>(marketID), static_cast<int32_t>(authTypeID), gCode, providers,
             targetServer, showConsoleLog);
}

void Initialize(int32_t gameID, int32_t marketID, int32_t authTypeID, int32_t gCode,
                const Providers& providers, LOG_SERVER targetServer, bool showConsoleLog) {
  // A missing list is sent as an empty text, while a list without entries goes out as an empty
  // JSON array, so the two stay distinct. Providers are sent by name, not by number.
  boost::json::array names;
  if (providers)
    for (SUPPORTS provider : *providers) names.emplace_back(Tessly::nameOf(provider));
  plugin.call("initialize", gameID, marketID, authTypeID, gCode, providers ? Tessly::writeJson(names) : "",
              targetServer, showConsoleLog);
}

void SetTracker(int32_t mmpType, Text mmpID) { plugin.call("setTracker", mmpType, mmpID); }
void SetSecondTracker(int32_t mmpType, Text mmpID) { plugin.call("setSecondTracker", mmpType, mmpID); }
void SetGameBuildVersion(Text gameBuildVersion) { plugin.call("setGameBulidVersion", gameBuildVersion); }

// The string selects the plugin's method, and the C++ name plays no part in it. A changed spelling
// still compiles but calls something else.
void TrackerEventFunnelInstallGame() { plugin.call("trackerEventFunnelInstallGame"); }
void TrackerEventFunnelInitializeStart() { plugin.call("trackerEventFunnelInitializeStart"); }
void TrackerEventFunnelDownloadStart() { plugin.call("trackerEventFunnelDownloadStart"); }
void TrackerEventFunnelDownloadEnd() { plugin.call("trackerEventFunnelDownloadEnd"); }
void TrackerEventFunnelInitializeEnd() { plugin.call("trackerEventFunnelInitializeEnd"); }
void TrackerEventFunnelPolicyStart() { plugin.call("trackerEventFunnelPolicyStart"); }
void TrackerEventFunnelPolicyShowUI() { plugin.call("trackerEventFunnelPolicyShowUI"); }
void TrackerEventFunnelPolicyEnd() { plugin.call("trackerEventFunnelPolicyEnd"); }
void TrackerEventFunnelAuthStart() { plugin.call("trackerEventFunnelAuthStart"); }
void TrackerEventFunnelAuthShowUI() { plugin.call("trackerEventFunnelAuthShowUI"); }
void TrackerEventFunnelAuthEnd() { plugin.call("trackerEventFunnelAuthEnd"); }
void TrackerEventFunnelInGame() { plugin.call("trackerEventFunnelInGame"); }
void TrackerEventFunnelTutorialStart() { plugin.call("trackerEventFunnelTutorialStart"); }
void TrackerEventFunnelTutorialEnd() { plugin.call("trackerEventFunnelTutorialEnd"); }

void TrackerEventFunnelKpi(int32_t eventID, Text eventName) {
  plugin.call("trackerEventFunnelKpi", eventID, eventName);
}

void TrackerEventChangeUserInfo(int32_t worldID, Text gameServerID, std::optional<int32_t> gameUserLevel,
                                Text authUserKey, Text gameUserKey, Text gameSubUserKey) {
  plugin.call("trackerEventChangeUserInfo", worldID, gameServerID, gameUserLevel.value_or(noValue),
              authUserKey, gameUserKey, gameSubUserKey);
}

// The values cross to the plugin as one JSON text, so it receives two strings whatever the object
// holds.
void TrackerEvent(Text eventName, const boost::json::object& values) {
  plugin.call("trackerEvent", eventName, Tessly::writePlainJson(values));
}

void TrackerEventGamePlayStart() { plugin.call("trackerEventGamePlayStart"); }
void TrackerEventGamePlayEnd() { plugin.call("trackerEventGamePlayEnd"); }
void TrackerEventLogout() { plugin.call("trackerEventLogout"); }

PLATFORM_DEVICE_TYPES GetPlatformDeviceType() {
  // The number is taken over unchecked: one without an enumerator, say 9, stays 9 in the result. A
  // switch over it needs a default.
  return PLATFORM_DEVICE_TYPES{
      ask("getPlatformDeviceType", static_cast<int32_t>(PLATFORM_DEVICE_TYPES::MOBILE))};
}

std::optional<int32_t> GetMMPType() {
  const int32_t type = ask("getMMPType", noValue);
  return type == noValue ? std::nullopt : std::optional(type);
}

std::string GetTrackerID() { return plugin.text("getTrackerID"); }
std::string GetDeviceOsVersion() { return plugin.text("getDeviceOsVersion"); }
std::string GetDeviceModel() { return plugin.text("getDeviceModel"); }
std::string GetDeviceUDID() { return plugin.text("getDeviceUDID"); }
std::string GetDeviceADID() { return plugin.text("getDeviceADID"); }

// Replaces an earlier helper; passing null takes it away, and the functions below do nothing
// again.
void IOS::useHelper(IBrevantCommonLogATTHelper* helper) { attHelper = helper; }

int32_t IOS::TrackingAuthorizationStatus() {
  return attHelper ? attHelper->TrackingAuthorizationStatus() : 0;
}

void IOS::RequestTrackingAuthorization(std::function<void(int32_t)> callback) {
  // The callback isn't kept for later, so without a helper it is never called; a caller must not
  // wait for it.
  if (!attHelper) return;
  attHelper->RequestTrackingAuthorization(
      CallbackManager::Instance().addDelegate([callback](const BaseResult& answer) {
        // Calling an empty std::function would throw, so a caller may pass one when the answer
        // doesn't matter.
        if (callback) callback(answer.Status);
      }));
}

void IOS::TrackerEventFunnelATTShowUI() {
  if (attHelper) attHelper->TrackerEventFunnelATTShowUI();
}

void IOS::TrackerEventFunnelATTAllow() {
  if (attHelper) attHelper->TrackerEventFunnelATTAllow();
}

void IOS::TrackerEventFunnelATTDeny() {
  if (attHelper) attHelper->TrackerEventFunnelATTDeny();
}

}  // namespace BrevantCommonLog
