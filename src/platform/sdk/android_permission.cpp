/*
 * Passes permission calls to the native plugin. The plain queries return their flag directly,
 * while the requests, views and settings pages answer through a callback that `withStatus` wraps,
 * so that they all report the same things: a result, and the permission's status with its name.
 */
#include "platform/sdk/android_permission.h"

#include "platform/sdk/plugin.h"

namespace Tessly::AndroidPermission {

using namespace PrivateTessly;

namespace {

constexpr Plugin plugin{"PermissionPlugin"};
constexpr int64_t usualSnackDuration = 2000;

TesslyDelegate withStatus(Answered callback) {
  return [callback](const BaseResult& answer) {
    const Json told = answer.Data["permission_status"];
    // Empty both for a missing status and for a name that the enum does not have; `told.exists()`
    // then tells them apart. A missing one keeps the plugin's result, an unknown one becomes an
    // error, and both are reported as NONE.
    const auto status = told.constant<TesslyPermissionStatus>();
    // The start of the game waits for this answer, so an unknown status fails instead of being dropped.
    const Result result = status || !told.exists()
                              ? answer.TesslyResult
                              : unreadable(answer, data::JsonError("no permission status: " + told.text()));
    // A caller may pass no callback; the answer is then dropped.
    if (callback)
      callback(result,
               {status.value_or(TesslyPermissionStatus::NONE), answer.Data["permission_name"].text()});
  };
}

}  // namespace

void SetAutoOpenPermissionView(bool enabled) { plugin.call("SetAutoOpenPermissionView", enabled); }
bool IsAutoOpenPermissionView() { return plugin.flag("IsAutoOpenPermissionView"); }
bool IsPermissionGranted(Text permission) { return plugin.flag("IsPermissionGranted", permission); }

bool ShouldShowRequestPermissionRationale(Text permission) {
  return plugin.flag("ShouldShowRequestPermissionRationale", permission);
}

// The short form sends false: the permission is one that the game needs.
void RequestPermission(Text permission, Answered callback) { RequestPermission(permission, false, callback); }

void RequestPermission(Text permission, bool enableChoiceStr, Answered callback) {
  plugin.ask("RequestPermission", withStatus(callback), permission, enableChoiceStr);
}

void ShowDetailPermissionViewByUI(Text permission, bool enableChoiceStr, Answered callback) {
  plugin.ask("ShowDetailPermissionView", withStatus(callback), permission, enableChoiceStr);
}

void ShowPermissionSnack(Text permission, bool enableChoiceStr, Answered callback) {
  // The extra argument selects the overload with a duration, which makes the call.
  ShowPermissionSnack(permission, enableChoiceStr, usualSnackDuration, callback);
}

void ShowPermissionSnack(Text permission, bool enableChoiceStr, int64_t lDuration, Answered callback) {
  plugin.ask("ShowPermissionSnack", withStatus(callback), permission, enableChoiceStr, lDuration);
}

void ShowApplicationDetailSetting(Text permission, Answered callback) {
  plugin.ask("ShowApplicationDetailSetting", withStatus(callback), permission);
}

void ShowAlarmReminderSetting(Answered callback) {
  plugin.ask("ShowAlarmReminderSetting", withStatus(callback));
}

}  // namespace Tessly::AndroidPermission
