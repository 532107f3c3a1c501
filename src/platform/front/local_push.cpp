/*
 * Plans and calls off the device's reminders. The SetPush functions hand plan() a range of ids and
 * a function; plan() cancels the range and then lets the function read reminderFacts() and
 * schedule through LocalPushUTC(). The facts therefore have to be up to date before such a
 * function is called. After login the reminders are cancelled and planned once more. LocalPush()
 * and its two SetLocalPush helpers go another way, by the device's calendar.
 */
#include "platform/front/local_push.h"

#include <ctime>

#include "app/player_status.h"
#include "app/remembered.h"
#include "core/mlog.h"
#include "core/player_options.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "net/game/after_login.h"
#include "platform/front/player_helpers.h"
#include "platform/front/tessly_controller.h"
#include "rules/guild_dispatch.h"
#include "text/text_of.h"

using namespace LocalPushController;

namespace {

constexpr int64_t shortestDelay = 65;  // seconds
constexpr int32_t newbiePushCount = 20, timeBoxPushCount = 3;

const DeviceSaved<int32_t> plannedByOlder{"LOCAL_PUSH_COUNT"};

int64_t deviceNow() { return std::time(nullptr); }
int32_t uiDefine(int32_t which) { return tables().GetUiDefineValue(which); }

void cancel(int32_t first, int32_t count) {
  for (int32_t i = 0; i < count; ++i) CancelLocalPush(first + i);
}

// Plans reminders in place of those that were planned before. A store's reviewers get none.
void plan(int32_t first, int32_t count, void (*schedule)()) {
  // Cancelling comes first and without conditions, so a reminder whose reason has gone disappears
  // even when the function below schedules nothing.
  cancel(first, count);
  if (!util::IsReview()) engine::guarded("planning a reminder", schedule);
}

void remind(int32_t id, const char* titleKey, const char* textKey, int64_t time) {
  LocalPushUTC(id, text::of(titleKey), text::of(textKey), time);
}

// Off before on: PushContentsOff() also clears ids that PushContentsOn() does not plan again.
const net::AfterLogin planned{net::LoginStep::reminders, [](const P_GC_LOGIN_USER_INFO&) {
                                PushContentsOff();
                                PushContentsOn();
                              }};

}  // namespace

bool LocalPushController::IsUsePushCommon() { return options::pushOff == 0; }

void LocalPushController::CancelLocalPush(int32_t id) { Tessly::Message::CancelLocalPush(id); }

// `utcTime` is one of the server's times, so the delay is measured by its clock: the device's may be wrong.
void LocalPushController::LocalPushUTC(int32_t id, const std::string& title, const std::string& message,
                                       int64_t utcTime) {
  const int64_t from = now();
  // The platform takes a delay and not a time. A time 65 seconds ahead is sent with a delay of 65;
  // one 64 seconds ahead is dropped without a word.
  if (utcTime >= from + shortestDelay)
    Tessly::Message::SendLocalPush(id, false, utcTime - from, title, message);
}

void LocalPushController::SetPushOnTournament() {
  plan(TOURNAMENT_PUSH_INDEX, 1, [] {
    using State = Define::TOURNAMENT_STATE;
    const auto& one = reminderFacts().tournament;
    if (!IsUsePushCommon() || !one || uiDefine(UIDefine::LOCAL_PUSH_TOURNAMENT) == 1) return;
    // While a stage is still being prepared, the player is reminded only if placed in that very
    // stage and if it has not begun. In the state TST_DOING_TOURNAMENT these conditions are not
    // asked for.
    const bool playsNext = one->state == State::TST_PREPARE_DOING_TOURNAMENT &&
                           one->playerStage == one->stage && one->playerIndex >= 0 && now() < one->stageBegin;
    if (one->state != State::TST_DOING_TOURNAMENT && !playsNext) return;
    const CalendarTime begin = TimeManager::ToLocalTime(one->stageBegin);
    MLog::Log(text::format("The tournament's stage begins {0}-{1}-{2} {3}:{4}:{5}", begin.year, begin.month,
                           begin.day, begin.hour, begin.minute, begin.second));
    remind(TOURNAMENT_PUSH_INDEX, "tournament_push_1", "tournament_push_2", one->stageBegin);
    // The stage is noted under the tournament's tid even if LocalPushUTC() found its beginning too
    // near to plan.
    remembered::cupReminder.of(one->tid).set(one->stage);
  });
}

void LocalPushController::SetPushOnExpedition() {
  plan(EXPEDITION_PUSH_INDEX, 1, [] {
    if (const int64_t end = reminderFacts().expeditionEndTime; IsUsePushCommon() && end >= 1)
      remind(EXPEDITION_PUSH_INDEX, "expedition_push_1", "expedition_push_2", end);
  });
}

void LocalPushController::SetPushOnCanGoButWaitExpedition() {
  plan(CANGOBUTWAIT_EXPEDITION_PUSH_INDEX, 1, [] {
    // An empty std::function throws when called, so it is tested before it is asked.
    const auto& waits = reminderFacts().expeditionCanGoButWaits;
    if (IsUsePushCommon() && waits && waits())
      remind(CANGOBUTWAIT_EXPEDITION_PUSH_INDEX, "push_expedition_go_title", "push_expedition_go",
             now() + uiDefine(UIDefine::LOCAL_PUSH_EXPEDITION_GO));
  });
}

void LocalPushController::SetPushGuildDispatch() {
  plan(GUILD_DISPATCH_PUSH_INDEX, 1, [] {
    const auto& dispatch = reminderFacts().guildDispatch;
    // The player's time of joining the guild decides whether the reminder is due, and the
    // dispatch's start decides when.
    if (IsUsePushCommon() && dispatch && mayDispatch(dispatch->join_time))
      remind(GUILD_DISPATCH_PUSH_INDEX, "guild_dispatch_push_title", "guild_dispatch_push_desc_1",
             dispatch->startTime);
  });
}

void LocalPushController::SetPushNewbieMission() {
  plan(NEWBIE_MISSION_PUSH_INDEX, newbiePushCount, [] {
    const auto& mission = reminderFacts().newbieMission;
    if (!mission || !IsUsePushCommon()) return;
    int32_t used = 0;
    for (const NEWBIE_LOCAL_PUSH* row : tables().GetNewbieLocalPushInfoList(mission->mission_group)) {
      // The row's offset counts from begin_time - start_second. With begin_time 1000, start_second
      // 500 and pushSecond 800 the reminder is due at 1300.
      const int64_t time = mission->begin_time - mission->start_second + row->pushSecond;
      // Rows that are over use up no id. The limit keeps the ids within the twenty that plan()
      // cancels, 80000 to 80019.
      if (time < now() || used == newbiePushCount) continue;
      LocalPushUTC(NEWBIE_MISSION_PUSH_INDEX + used++, text::of(row->pushTitle.view(), util::NickName()),
                   text::of(row->pushDesc.view(), util::NickName()), time);
    }
  });
}

void LocalPushController::PushContentsOn() {
  SetPushOnTournament();
  SetPushOnExpedition();
  SetPushOnCanGoButWaitExpedition();
  SetPushGuildDispatch();
}

// Also calls off kinds that only earlier versions have planned.
void LocalPushController::PushContentsOff() {
  // The saved count is capped at 20000 - 10000 = 10000, so that the loop cannot run into the next
  // kind's ids. It has to be read before the next line forgets it.
  cancel(PUSH_START_INDEX, std::min(plannedByOlder.get(), HOTTIME_PUSH_START_INDEX - PUSH_START_INDEX));
  plannedByOlder.forget();
  remembered::localPush.forget();
  CancelLocalPush(DAILY_PUSH_INDEX);
  cancel(TIMEBOX_PUSH_START_INDEX, timeBoxPushCount);
  CancelLocalPush(STAMP_PUSH_INDEX);
  CancelLocalPush(NATIONAL_WAR_PUSH_INDEX);
  // MAX_HOTTIME is 3 * 5 = 15, which covers the ids 20000 to 20014.
  cancel(HOTTIME_PUSH_START_INDEX, MAX_HOTTIME);
  for (const int32_t id : {TOURNAMENT_PUSH_INDEX, EXPEDITION_PUSH_INDEX, CANGOBUTWAIT_EXPEDITION_PUSH_INDEX,
                           GUILD_DISPATCH_PUSH_INDEX})
    CancelLocalPush(id);
}

void LocalPushController::LocalPush(int32_t id, const std::string& title, const std::string& message,
                                    int year, int month, int day, int hour, int minute) {
  if (uiDefine(UIDefine::LOCAL_PUSH_STATE) == 1) return;
  // The present goes through the same calendar conversion as the target, so both are measured
  // alike. The target has no seconds: at 12:00:20, a reminder for 12:10 gets a delay of 580.
  const int64_t delay = TimeManager::ToUTCTime(CalendarTime{year, month, day, hour, minute, 0}) -
                        TimeManager::ToUTCTime(TimeManager::ToLocalTime(deviceNow()));
  Tessly::Message::SendLocalPush(id, false, delay, title, message);
}

void LocalPushController::SetLocalPush_AddMinute(int32_t id, const std::string& title,
                                                 const std::string& message, int minute) {
  const CalendarTime at = TimeManager::ToLocalTime(deviceNow() + minute * TimeManager::MIN_SEC);
  LocalPush(id, title, message, at.year, at.month, at.day, at.hour, at.minute);
}

void LocalPushController::SetLocalPush_AddDay(int32_t id, const std::string& title,
                                              const std::string& message, int day) {
  // Goes by way of minutes, so one day becomes 1440 of them, and the seconds are dropped there as
  // well.
  SetLocalPush_AddMinute(id, title, message, int(day * TimeManager::DAY_SEC / TimeManager::MIN_SEC));
}

void util::PushSetting(bool isOn) {
  TesslyController& platform = TesslyController::instance();
  if (isOn) {
    platform.PushAlarmOn();
    PushContentsOn();
  } else {
    platform.PushAlarmOff();
    PushContentsOff();
  }
  // Called for on and off alike, because PushContentsOn() and PushContentsOff() leave the newbie
  // reminders alone. It has to follow the switch, since it reads the player's setting.
  SetPushNewbieMission();
}
