/*
 * Sets up the SDK and passes its general requests, such as device data, maintenance, notices,
 * policies and coupons, to the native CommonPlugin. Init writes its values to Settings before it
 * calls the plugin, and InitWithEditor takes them from Settings in the first place. The state held
 * here is serviceURLs: RequestTesslyServiceURL fills it and the service URL getters read it, so
 * that request has to succeed before they have an address to give. Policy lists pass through
 * knownOnes before the game sees them.
 */
#include "platform/sdk/common.h"

#include "core/program_state.h"
#include "engine/device.h"
#include "platform/sdk/auth.h"
#include "platform/sdk/plugin.h"

namespace Tessly::Common {

using namespace PrivateTessly;

namespace {

constexpr Plugin plugin{"CommonPlugin"};

// The addresses of the last successful request, as one object with a key for each service. A new
// answer replaces it whole, so a service that the new one does not name is gone.
Json serviceURLs;
const ProgramState forgotten{[] { serviceURLs = {}; }};

// Drops the policies of type NONE and keeps the rest in order. The list is taken by value, so the
// caller's own stays complete; CheckUserPolicy needs that, since it tests the full list in the
// same call.
template <class Policy>
std::vector<Policy> knownOnes(std::vector<Policy> policies) {
  std::erase_if(policies, [](const Policy& policy) { return policy.Type == PolicyType::NONE; });
  return policies;
}

template <class Policy>
std::vector<Policy> policiesIn(const Json& data) {
  return knownOnes(data["info"].list<Policy>());
}

TesslyNoticeInfos noticesIn(const Json& data) {
  TesslyNoticeInfos notices;
  notices.setData(data);
  return notices;
}

}  // namespace

void Init(Text clientSecretKey, int32_t gameCode, Market market, LogLevel logLevel) {
  Settings::SetActiveMarket(market);
  Settings::LogMode() = logLevel;
  Settings::ClientSecretKey() = clientSecretKey;
  Settings::GameCode() = gameCode;
  // The last argument is the engine's version. It is built with the game, so it is the game's.
  plugin.call("Init", clientSecretKey, gameCode, market, logLevel, engine::device::application().version);
}

// The market from SelectMarket() becomes the active one through Init. The sign-in providers are
// sent separately, after the plugin has been initialised.
void InitWithEditor() {
  Init(Settings::ClientSecretKey(), Settings::GameCode(), Settings::SelectMarket(), Settings::LogMode());
  Auth::SetAuthProviders(Settings::AuthProviders());
}

// Only answers whose data is a JSON object are passed on, as text; others are dropped without a
// word to the receiver. Whether the answer reports success is not looked at.
void SetNativeEventReceiver(std::function<void(Text)> callback) {
  plugin.ask("SetNativeEventReceiver", [callback](const BaseResult& answer) {
    if (callback && answer.Data.isObject()) callback(answer.Data.write());
  });
}

// This switch and the setters after it go straight to the plugin. Unlike the values given to Init,
// they are not written to Settings here.
void SetChinaBuild(bool enable) { plugin.call("SetChinaBuild", enable); }
void SetUseChineseRealNameDuplicate(bool enable) { plugin.call("SetUseChineseRealNameDuplicate", enable); }
void SetIsOneStoreIapReleaseMode(bool isRelease) { plugin.call("SetIsOneStoreIapReleaseMode", isRelease); }
void SetGalaxyStoreIapReleaseMode(bool isRelease) { plugin.call("SetGalaxyStoreIapReleaseMode", isRelease); }
void SetTesslyLanguage(Text languageCode) { plugin.call("SetTesslyLanguage", languageCode); }
std::string GetTesslyLanguage() { return plugin.text("GetTesslyLanguage"); }
void SetVTCEnabled(bool enable) { plugin.call("SetVTCEnabled", enable); }
bool GetVTCEnabled() { return plugin.flag("GetVTCEnabled"); }
void SetActiveGuestTypeInLoginUI(bool enable) { plugin.call("SetActiveGuestTypeInLoginUI", enable); }
void SetEnableFBRestrictionUI(bool enable) { plugin.call("SetEnableFBRestrictionUI", enable); }

void RequestTesslyServiceURL(Server type, Callback<Text> callback) {
  // The reader also stores what it reads, so the getters below already give the new addresses when
  // the callback runs. An answer that is no object throws before the assignment and leaves the
  // earlier addresses in place.
  const auto keep = [](const Json& data) {
    if (!data.isObject()) throw data::JsonError("it names no addresses");
    serviceURLs = data;
    return data.write();
  };
  plugin.ask("RequestTesslyServiceURL", reading(callback, keep), type);
}

std::string GetAccountServiceURL() { return serviceURLs["account"].text(); }
std::string GetContentsServiceURL() { return serviceURLs["content"].text(); }
std::string GetBillingServiceURL() { return serviceURLs["bill"].text(); }
std::string GetSystemServiceURL() { return serviceURLs["sys"].text(); }
std::string GetMessageServiceURL() { return serviceURLs["push"].text(); }
std::string GetIAAServiceURL() { return serviceURLs["iaa"].text(); }

std::string GetDeviceMCC() { return plugin.text("GetDeviceMCC"); }
std::string GetDeviceLanguage() { return plugin.text("GetDeviceLanguage"); }
std::string GetDeviceId() { return plugin.text("GetDeviceId"); }
std::string GetDeviceModel() { return plugin.text("GetDeviceModel"); }

void RequestCountryCode(Callback<Text> callback) {
  plugin.ask("RequestCountryCode", readingText(callback, "code"));
}

void RequestCountryCodeByMcc(Callback<Text> callback) {
  plugin.ask("RequestCountryCodeByMcc", readingText(callback, "code"));
}

void CheckEmulator(Callback<bool> callback) {
  plugin.ask("CheckEmulator",
             reading(callback, [](const Json& data) { return data["is_emulator"].toBool(); }));
}

void CheckExistGoogleUser(Callback<bool> callback) {
  plugin.ask("CheckExistGoogleUser",
             reading(callback, [](const Json& data) { return data["is_exist"].toBool(); }));
}

std::optional<MaintenanceInfo> GetMaintenanceInfo() {
  const std::string info = plugin.text("GetMaintenanceInfo");
  // An empty text means that there is no maintenance to tell of.
  return info.empty() ? std::nullopt : std::optional(MaintenanceInfo(info));
}

// Here an empty object counts as no maintenance, as does anything that is not an object.
// MaintenanceInfo is built from text, so the data is written back to JSON for it.
void RequestMaintenanceInfo(Callback<const std::optional<MaintenanceInfo>&> callback) {
  plugin.ask("RequestMaintenanceInfo", reading(callback, [](const Json& data) {
               return data.isObject() && data.size() > 0 ? std::optional(MaintenanceInfo(data.write()))
                                                         : std::nullopt;
             }));
}

void ShowMaintenanceInfoByUI(Callback<> callback) { plugin.ask("ShowMaintenanceInfoByUI", plain(callback)); }

void RequestNoticeInfos(Callback<const TesslyNoticeInfos&> callback) {
  plugin.ask("RequestNoticeInfos", reading(callback, noticesIn));
}

void RequestNoticeInfosWithUserData(int32_t lv, int32_t vip, Callback<const TesslyNoticeInfos&> callback) {
  plugin.ask("RequestNoticeInfosWithUserData", reading(callback, noticesIn), lv, vip);
}

void RequestPolicyInfo(Callback<const std::vector<TesslyPolicyInfo>&> callback) {
  plugin.ask("RequestPolicyInfo", reading(callback, policiesIn<TesslyPolicyInfo>));
}

// Reads "info" as RequestPolicyInfo does, only into the user's records; CheckUserPolicy finds the
// same kind of record under "policyList".
void ShowPolicyUI(Callback<const UserPolicies&> callback) {
  plugin.ask("ShowPolicyUI", reading(callback, policiesIn<TesslyUserPolicyInfo>));
}

void CheckUserPolicy(Callback<bool, const UserPolicies&> callback) {
  plugin.ask("CheckUserPolicy", [callback](const BaseResult& answer) {
    if (!callback) return;
    // A failure passes false and no policies, so the game must look at the result before it takes
    // false for a missing agreement.
    if (!answer.IsSuccess()) return callback(answer.TesslyResult, false, {});
    const UserPolicies all = answer.Data["policyList"].list<TesslyUserPolicyInfo>();
    const auto isOpen = [](const auto& policy) { return policy.Required && !policy.AgreePolicyed; };
    // The bool is true when no required policy is still without agreement. One that is required
    // and agreed beside one that is optional and refused gives true, and so does an empty list.
    // The test covers policies of type NONE too: if such a one is required and not agreed, the
    // callback gets false although the list it receives does not show it.
    callback(answer.TesslyResult, std::ranges::none_of(all, isOpen), knownOnes(all));
  });
}

// Wraps the single policy in a list, so both overloads send the same form under
// "agreedPolicyList".
void UpdateUserPolicy(const TesslyUserPolicyInfo& policyInfo, Callback<> callback) {
  UpdateUserPolicy(UserPolicies{policyInfo}, callback);
}

void UpdateUserPolicy(const UserPolicies& policyInfos, Callback<> callback) {
  plugin.ask("UpdateUserPolicy", plain(callback), listUnder("agreedPolicyList", policyInfos));
}

void ShowToast(Text message) { plugin.call("ShowToast", message); }

void ShowWebviewByUI(bool enableLoadingBar, Text url, Callback<> callback) {
  plugin.ask("ShowWebviewByUI", plain(callback), enableLoadingBar, url);
}

void ShowShareUI(Text text, Callback<> callback) { plugin.ask("ShowShareUI", plain(callback), text); }
void CopyText(Text text, Callback<> callback) { plugin.ask("CopyText", plain(callback), text); }

void RegisterCoupon(Text couponCode, Callback<> callback) {
  plugin.ask("RegisterCoupon", plain(callback), couponCode);
}

void ShowCouponByUI(Callback<> callback) { plugin.ask("ShowCouponByUI", plain(callback)); }

}  // namespace Tessly::Common
