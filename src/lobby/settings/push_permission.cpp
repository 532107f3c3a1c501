#include "lobby/settings/push_permission.h"

#include "core/game_state.h"
#include "ui/popup_manager.h"
#include "ui/questions.h"

namespace {

enum class Outcome { granted, refused, tryAgain };

const PushDevice& device() { return gameState<PushDevice>(); }

engine::Task<Outcome> obtain(std::string permission, const char* explanation, PushDevice::Request request) {
  if (device().isGranted(permission)) co_return Outcome::granted;
  if (!co_await ask({.message = text::of(explanation)})) co_return Outcome::refused;
  const PushDevice::Result result = co_await request(permission);
  if (result.errorCode == 0) co_return Outcome::granted;
  if (result.errorCode != PushDevice::denied) {
    PopupManager::ShowToast(text::format("{0}({1})", result.errorMessage, result.errorCode));
  } else if (result.status == PushDevice::USER_DENIED_DONT_ASK) {
    const PushDevice::Result later = co_await device().showAppSettings(permission);
    if (later.status == PushDevice::USER_ALLOWED) co_return Outcome::tryAgain;
  }
  co_return Outcome::refused;
}

}  // namespace

engine::Task<bool> permitPush() {
  engine::notBuilt("util.NeedCheckAosNotificationAllow, AndroidPermission");  // they fill the PushDevice
  if (!device().needsPermission) co_return true;
  Outcome outcome = Outcome::tryAgain;
  while (outcome == Outcome::tryAgain) {
    outcome = co_await obtain("POST_NOTIFICATIONS", "notice_android_33", device().request);
    if (outcome == Outcome::granted)
      outcome = co_await obtain("SCHEDULE_EXACT_ALARM", "notice_android_schedule", device().showAlarmSetting);
  }
  co_return outcome == Outcome::granted;
}
