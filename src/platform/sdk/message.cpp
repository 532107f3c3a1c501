#include "platform/sdk/message.h"

#include "platform/sdk/plugin.h"
#include "platform/sdk/user.h"

boost::json::object Tessly::PushSettingInfo::GetJsonInfo() const {
  return {{"push_type", nameOf(Type)}, {"is_show_toast", IsShowToast}, {"push_enable", PushEnable}};
}

namespace Tessly::Message {

using namespace PrivateTessly;

namespace {

constexpr Plugin plugin{"MessagePlugin"};

std::optional<PushToken> tokenIn(const std::string& text) {
  return text.empty() ? std::nullopt : std::optional(PushToken(text));
}

std::optional<PUSH_STATUS> statusIn(const Json& data) {
  const PUSH_STATUS status{data["status"].toInt()};
  if (status == PUSH_STATUS::PUSH_ON || status == PUSH_STATUS::PUSH_OFF) return status;
  return std::nullopt;
}

}  // namespace

PushToken::PushToken(std::string text) : RawData(std::move(text)) {
  const Json root = Json::parse(RawData);
  Type = TYPE{root["type"].toInt()} == TYPE::APNS ? TYPE::APNS : TYPE::FCM;
  Value = root["push_token"].text();
}

AdPushInfo::AdPushInfo(const Json& data)
    : AdType(data["changed_ad_type"].text()),
      PushStatus(data["changed_ad_status"].text() == "on" ? PUSH_STATUS::PUSH_ON : PUSH_STATUS::PUSH_OFF),
      ChangedTime(data["changed_date"].toLong()),
      RawData(data.write()) {}

void SetNotificationIconStyle(Text smallIcon, Text largeIcon) {
  plugin.call("SetNotificationIconStyle", smallIcon, largeIcon);
}

std::optional<PushToken> GetPushToken() { return tokenIn(plugin.text("GetPushToken")); }

std::optional<PushToken> GetPushTokenWithType(PushToken::TYPE pushType) {
  return tokenIn(plugin.text("GetPushTokenWithType", pushType));
}

void RequestRegisterPushToken(Text userKey, Text pushToken, Callback<> callback) {
  plugin.ask("RequestRegisterPushToken", plain(callback), userKey, pushToken);
}

void SetPushUserKey(Text pushUserKey) { plugin.call("SetPushUserKey", pushUserKey); }

void SendToUser(Text userKey, Text title, Text message, Callback<> callback) {
  plugin.ask("SendToUser", plain(callback), userKey, title, message);
}

void SetPushEnabled(bool isEnable, Callback<> callback) {
  if (!User::LocalUser()) return TLog::Verbose("User Profile is null");
  plugin.ask("SetPushEnabled", plain(callback), isEnable);
}

void RequestPushStatus(Callback<std::optional<PUSH_STATUS>> callback) {
  plugin.ask("RequestPushStatus", reading(callback, statusIn));
}

void RequestPushStatus(Text userKey, Callback<std::optional<PUSH_STATUS>> callback) {
  plugin.ask("RequestPushStatus", reading(callback, statusIn), userKey);
}

void UpdatePushStatus(Text userKey, PUSH_STATUS pushStatus, Callback<> callback) {
  plugin.ask("UpdatePushStatus", plain(callback), userKey, pushStatus);
}

void UpdatePushStatusWithLogout(Text userKey, Callback<> callback) {
  plugin.ask("UpdatePushStatusWithLogout", plain(callback), userKey);
}

void UpdateAdPushStatus(bool isShowToast, PUSH_STATUS pushStatus,
                        Callback<const std::optional<AdPushInfo>&> callback) {
  plugin.ask("UpdateAdPushStatus", readingRecord(callback), isShowToast, pushStatus);
}

void RequestPushSettingInfo(Callback<PushStatus, PushStatus> callback) {
  plugin.ask("RequestPushSettingInfo", [callback](const BaseResult& answer) {
    const auto status = [&](const char* key) {
      if (!answer.IsSuccess()) return PushStatus::Hide;
      return answer.Data[key].constant<PushStatus>().value_or(PushStatus::ShowAndActive);
    };
    if (callback) callback(answer.TesslyResult, status("ad_push_status"), status("night_push_status"));
  });
}

void UpdatePushSettingInfo(const std::vector<PushSettingInfo>& settings, Callback<> callback) {
  plugin.ask("UpdatePushSettingInfo", plain(callback),
             listUnder("push_setting_infos", settings, &PushSettingInfo::GetJsonInfo));
}

void SendLocalPush(int32_t eventID, bool alwaysIsShow, int64_t delaySeconds, Text title, Text content) {
  plugin.call("SendLocalPush", eventID, alwaysIsShow, delaySeconds, title, content);
}

void CancelLocalPush(int32_t eventID) { plugin.call("CancelLocalPush", eventID); }
void CancelAllLocalPush() { plugin.call("CancelAllLocalPush"); }

}  // namespace Tessly::Message
