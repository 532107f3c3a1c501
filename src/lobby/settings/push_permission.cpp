/*
 * Gets the device's consent to notifications before push is switched on. permitPush() takes the
 * permissions one after the other through obtain(), which explains, asks and sorts the result into
 * an Outcome. The platform is reached only through the functions in PushDevice, and asking() turns
 * its callbacks into answers that a task can await.
 */
#include "lobby/settings/push_permission.h"

#include "app/device_checks.h"
#include "core/game_state.h"
#include "ui/popup_manager.h"
#include "ui/questions.h"

namespace {

enum class Outcome { granted, refused, tryAgain };

namespace Permission = Tessly::AndroidPermission;

const PushDevice& device() { return gameState<PushDevice>(); }

// A permission already held costs no question, which makes it cheap to run through both again.
engine::Task<Outcome> obtain(std::string permission, const char* explanation, PushDevice::Request request) {
  if (device().isGranted(permission)) co_return Outcome::granted;
  if (!co_await ask({.message = text::of(explanation)})) co_return Outcome::refused;
  const PushDevice::Result result = co_await request(permission);
  if (result.errorCode == 0) co_return Outcome::granted;
  // A plain denial is the player's own decision and stays silent; other errors are shown as a
  // message with their code.
  if (result.errorCode != Permission::deniedErrorCode) {
    PopupManager::ShowToast(text::format("{0}({1})", result.errorMessage, result.errorCode));
  } else if (result.status == PushDevice::Status::USER_DENIED_DONT_ASK) {
    const PushDevice::Result later = co_await device().showAppSettings(permission);
    // Having allowed it there, the player starts over: permitPush() goes back to the first
    // permission, which passes at once if it is held.
    if (later.status == PushDevice::Status::USER_ALLOWED) co_return Outcome::tryAgain;
  }
  co_return Outcome::refused;
}

PushDevice::Request asking(void (*call)(const std::string& permission, Permission::Answered)) {
  return [call](std::string_view permission) {
    const engine::Answer<PushDevice::Result> answer;
    call(std::string(permission),
         [answer](const Tessly::Result& result, const Permission::TesslyPermissionResult& told) {
           // Success becomes 0 whatever code came along. A failure without a code counts as a
           // denial, so obtain() shows no toast for it.
           answer.complete({result.Success ? 0 : result.ErrorCode.value_or(Permission::deniedErrorCode),
                            result.ErrorMessage, told.PermissionStatus});
         });
    return answer;
  };
}

}  // namespace

PushDevice::PushDevice()
    : needsPermission(util::NeedCheckAosNotificationAllow()),
      isGranted([](std::string_view permission) {
        return Permission::IsPermissionGranted(std::string(permission));
      }),
      request(asking([](const std::string& permission, Permission::Answered answered) {
        Permission::RequestPermission(permission, true, answered);
      })),
      showAlarmSetting(asking([](const std::string&, Permission::Answered answered) {
        Permission::ShowAlarmReminderSetting(answered);
      })),
      showAppSettings(asking(Permission::ShowApplicationDetailSetting)) {}

engine::Task<bool> permitPush() {
  if (!device().needsPermission) co_return true;
  Outcome outcome = Outcome::tryAgain;
  while (outcome == Outcome::tryAgain) {
    outcome = co_await obtain("POST_NOTIFICATIONS", "notice_android_33", device().request);
    // The exact alarm is asked for only after notifications are granted; a refusal of either ends
    // the loop with false.
    if (outcome == Outcome::granted)
      outcome = co_await obtain("SCHEDULE_EXACT_ALARM", "notice_android_schedule", device().showAlarmSetting);
  }
  co_return outcome == Outcome::granted;
}
