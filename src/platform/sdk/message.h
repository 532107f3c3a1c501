// Push messages, and the device's own reminders.
#pragma once

#include "platform/sdk/result.h"

namespace Tessly {

TESSLY_ENUM(PushType, AD, NIGHT)

struct PushSettingInfo {
  boost::json::object GetJsonInfo() const;

  PushType Type;
  bool IsShowToast, PushEnable;
};

}  // namespace Tessly

namespace Tessly::Message {

TESSLY_ENUM(PUSH_STATUS, PUSH_ON, PUSH_OFF = 2)
TESSLY_ENUM(PushStatus, ShowAndActive, ShowAndDeactive, Hide)

struct PushToken {
  enum class TYPE : int32_t { FCM = 0, APNS = 2 };
  explicit PushToken(std::string text);

  std::string RawData;
  TYPE Type;
  std::string Value;
};

struct AdPushInfo {
  explicit AdPushInfo(const Json& data);

  std::string AdType;
  PUSH_STATUS PushStatus;
  int64_t ChangedTime;
  std::string RawData;
};

using Text = const std::string&;

void SetNotificationIconStyle(Text smallIcon, Text largeIcon);
std::optional<PushToken> GetPushToken();
std::optional<PushToken> GetPushTokenWithType(PushToken::TYPE pushType);
void RequestRegisterPushToken(Text userKey, Text pushToken, Callback<> callback);
void SetPushUserKey(Text pushUserKey);
void SendToUser(Text userKey, Text title, Text message, Callback<> callback);

void SetPushEnabled(bool isEnable, Callback<> callback);  // no answer while nobody is signed in
void RequestPushStatus(Callback<std::optional<PUSH_STATUS>> callback);
void RequestPushStatus(Text userKey, Callback<std::optional<PUSH_STATUS>> callback);
void UpdatePushStatus(Text userKey, PUSH_STATUS pushStatus, Callback<> callback);
void UpdatePushStatusWithLogout(Text userKey, Callback<> callback);
void UpdateAdPushStatus(bool isShowToast, PUSH_STATUS pushStatus,
                        Callback<const std::optional<AdPushInfo>&> callback);
// Passes two states: for advertising, and for the night.
void RequestPushSettingInfo(Callback<PushStatus, PushStatus> callback);
void UpdatePushSettingInfo(const std::vector<PushSettingInfo>& settings, Callback<> callback);

void SendLocalPush(int32_t eventID, bool alwaysIsShow, int64_t delaySeconds, Text title, Text content);
void CancelLocalPush(int32_t eventID);
void CancelAllLocalPush();

}  // namespace Tessly::Message
