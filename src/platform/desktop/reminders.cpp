// Push on a desktop: nothing comes from outside. A reminder can only fall due while the game runs, and the game's
// own are all for players who are somewhere else.
#include "core/program_state.h"
#include "engine/routine.h"
#include "engine/settings.h"
#include "platform/desktop/back_end.h"
#include "platform/sdk/message.h"

namespace desktop {

namespace {

using Tessly::Message::PUSH_STATUS;

constexpr const char* statusKey = "DESKTOP_PUSH_STATUS";
constexpr int unknown = -1;

std::map<int64_t, engine::RoutineHandle> reminders;  // by event id
const ProgramState forgotten{[] { reminders.clear(); }};

engine::Routine remind(int64_t delaySeconds, std::string text) {
  co_await engine::realSeconds(static_cast<double>(delaySeconds));
  toast(text);
}

Reply cancel(const Call& call) {
  if (auto reminder = reminders.extract(call.integer(0))) reminder.mapped().end();
  return {};
}

Reply cancelAll(const Call&) {
  for (auto& [id, reminder] : std::exchange(reminders, {})) reminder.end();
  return {};
}

Reply schedule(const Call& call) {
  cancel(call);
  const bool isShownInTheGame = call.flag(1);
  if (!isShownInTheGame) return {};
  const std::string content = call.text(4);
  reminders[call.integer(0)] =
      engine::startFree(remind(call.integer(2), content.empty() ? call.text(3) : content));
  return {};
}

// Only a "no" is known afterwards: whoever has said "yes" would be asked about advertisements, which a desktop
// doesn't push.
Reply status(const Call&) {
  constexpr int off = static_cast<int>(PUSH_STATUS::PUSH_OFF);
  return success({{"status", engine::settings::getInt(statusKey, unknown) == off ? off : unknown}});
}

// The game's switch for its reminders follows this status.
Reply changeStatus(const Call& call) {
  const auto wanted = static_cast<PUSH_STATUS>(call.integer(1));
  engine::settings::setInt(statusKey, static_cast<int>(wanted));
  return success(
      {{"changed_ad_type", "ad"}, {"changed_ad_status", wanted == PUSH_STATUS::PUSH_ON ? "on" : "off"}});
}

const Method methods[] = {
    {"MessagePlugin.SendLocalPush", schedule},          {"MessagePlugin.CancelLocalPush", cancel},
    {"MessagePlugin.CancelAllLocalPush", cancelAll},    {"MessagePlugin.RequestPushStatus", status},
    {"MessagePlugin.UpdateAdPushStatus", changeStatus}, {"MessagePlugin.UpdatePushStatus", changeStatus},
};

}  // namespace

}  // namespace desktop
