// Starts the platform's SDK, and reaches its general services.
#pragma once

#include "platform/sdk/common_records.h"
#include "platform/sdk/result.h"
#include "platform/sdk/settings.h"

namespace Tessly::Common {

using Text = const std::string&;

void Init(Text clientSecretKey, int32_t gameCode, Market market, LogLevel logLevel);
void InitWithEditor();                                            // with what the SDK's settings hold
void SetNativeEventReceiver(std::function<void(Text)> callback);  // gets each event's JSON, for the whole run

void SetChinaBuild(bool enable);
void SetUseChineseRealNameDuplicate(bool enable);
void SetIsOneStoreIapReleaseMode(bool isRelease);
void SetGalaxyStoreIapReleaseMode(bool isRelease);
void SetTesslyLanguage(Text languageCode);
std::string GetTesslyLanguage();
void SetVTCEnabled(bool enable);
bool GetVTCEnabled();
void SetActiveGuestTypeInLoginUI(bool enable);
void SetEnableFBRestrictionUI(bool enable);
// These two do nothing here; other platforms need them.
inline void SetReceivedData(Text json) {}
inline void SetWebViewProperties(float x, float y, float anchorX, float anchorY, float resolution) {}

// The callback gets all addresses as JSON. The six below are empty until it has succeeded.
void RequestTesslyServiceURL(Server type, Callback<Text> callback);
std::string GetAccountServiceURL();
std::string GetContentsServiceURL();
std::string GetBillingServiceURL();
std::string GetSystemServiceURL();
std::string GetMessageServiceURL();
std::string GetIAAServiceURL();

std::string GetDeviceMCC();
std::string GetDeviceLanguage();
std::string GetDeviceId();
std::string GetDeviceModel();
void RequestCountryCode(Callback<Text> callback);
void RequestCountryCodeByMcc(Callback<Text> callback);
void CheckEmulator(Callback<bool> callback);
void CheckExistGoogleUser(Callback<bool> callback);

std::optional<MaintenanceInfo> GetMaintenanceInfo();
void RequestMaintenanceInfo(Callback<const std::optional<MaintenanceInfo>&> callback);
void ShowMaintenanceInfoByUI(Callback<> callback);
void RequestNoticeInfos(Callback<const TesslyNoticeInfos&> callback);
void RequestNoticeInfosWithUserData(int32_t lv, int32_t vip, Callback<const TesslyNoticeInfos&> callback);

using UserPolicies = std::vector<TesslyUserPolicyInfo>;
void RequestPolicyInfo(Callback<const std::vector<TesslyPolicyInfo>&> callback);
void ShowPolicyUI(Callback<const UserPolicies&> callback);
void CheckUserPolicy(Callback<bool, const UserPolicies&> callback);  // the flag: all required ones are agreed
void UpdateUserPolicy(const TesslyUserPolicyInfo& policyInfo, Callback<> callback);
void UpdateUserPolicy(const UserPolicies& policyInfos, Callback<> callback);

void ShowToast(Text message);
void ShowWebviewByUI(bool enableLoadingBar, Text url, Callback<> callback);  // answered when it is closed
void ShowShareUI(Text text, Callback<> callback);
void CopyText(Text text, Callback<> callback);
void RegisterCoupon(Text couponCode, Callback<> callback);
void ShowCouponByUI(Callback<> callback);

}  // namespace Tessly::Common
