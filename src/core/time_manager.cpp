/*
 * Extrapolates the server's time: a setter stores the time together with the engine's real time at
 * that moment, and the getters add the real time since then, the duration of the last request and
 * the developers' offset. All of this is state in `theClock`, where seconds and milliseconds have
 * separate standards, so setting one doesn't move the other. The calendar functions split a time
 * into whole days since 1970 and the seconds left over.
 */
#include "core/time_manager.h"

#include <ctime>

#include "core/dates.h"
#include "core/program_state.h"
#include "engine/world.h"

namespace {

struct Clock {
  int64_t standard = 0;
  double standardAt = 0;  // the real time at which `standard` was set
  int64_t standardMillisecond = 0;
  double standardMillisecondAt = 0;
  int64_t testAddTime = 0;
  double connectRewardAt = 0;
  double requestedAt = 0;  // when the server was asked for the time; 0: never
  double requestTook = 0;
} theClock;
// Replaces the whole struct, so a field added to Clock is reset too.
const ProgramState forgotten{[] { theClock = {}; }};

double realTime() { return engine::World::exists() ? engine::World::current().time.real : 0; }

// Division cuts towards 0, so times before 1970 need one day less: -2 / 86400 is 0 with a
// remainder of -2, which gives day -1.
int64_t dayOf(int64_t time) { return time / TimeManager::DAY_SEC - (time % TimeManager::DAY_SEC < 0); }

// By the device's clock, which may have summer time then and not now.
int64_t secondsFromUTC(std::time_t time) {
  std::tm local{};
  // Needed because localtime_r, unlike localtime, need not look at the zone again by itself.
  tzset();  // travellers change the zone while the game runs
  localtime_r(&time, &local);
  return local.tm_gmtoff;
}

int64_t orNow(int64_t time) { return time == -1 ? TimeManager::GetCurrentUTCTime() : time; }

}  // namespace

int64_t TimeManager::GetCurrentUTCTime() {
  // The fractions are added before the cast cuts them: 0.7 s of running and 0.4 s of request make
  // one full second.
  const double run = realTime() - theClock.standardAt + theClock.requestTook;
  return theClock.standard + static_cast<int64_t>(run) + theClock.testAddTime;
}

int64_t TimeManager::GetCurrentUTCMillisecondTime() {
  const double run = realTime() - theClock.standardMillisecondAt + theClock.requestTook;
  return theClock.standardMillisecond + static_cast<int64_t>(run * 1000) + theClock.testAddTime * 1000;
}

void TimeManager::SetUTCStandard(int64_t std) {
  theClock.standard = std;
  theClock.standardAt = realTime();
}

void TimeManager::SetUTCStandardMillisecond(int64_t std) {
  theClock.standardMillisecond = std;
  theClock.standardMillisecondAt = realTime();
}

void TimeManager::SendServerTime() { theClock.requestedAt = realTime(); }

void TimeManager::ReceiveServerTime() {
  // Without a request the whole real time so far would count as the duration of the answer.
  if (theClock.requestedAt != 0) theClock.requestTook = realTime() - theClock.requestedAt;
}

void TimeManager::AddTestAddTime(int64_t addTime) { theClock.testAddTime += addTime; }
void TimeManager::ResetestAddTime() { theClock.testAddTime = 0; }

int64_t TimeManager::ConnectRewardTime() {
  return static_cast<int64_t>(realTime() - theClock.connectRewardAt);
}
void TimeManager::ReSetConnectRewardTime() { theClock.connectRewardAt = realTime(); }

CalendarTime TimeManager::ToCalendarTime(int64_t unixTime) {
  const int64_t day = dayOf(unixTime);
  const std::chrono::year_month_day date{std::chrono::sys_days(std::chrono::days(day))};
  // Lies between 0 and 86399 before 1970 too, as dayOf rounds down: -2 is second 86398 of day -1,
  // 23:59:58.
  const int second = static_cast<int>(unixTime - day * DAY_SEC);
  return {int(date.year()),       int(unsigned(date.month())), int(unsigned(date.day())),
          second / int(HOUR_SEC), second / int(MIN_SEC) % 60,  second % int(MIN_SEC)};
}

int64_t TimeManager::ToUTCTime(const CalendarTime& date) {
  // The month must be 1 to 12. The time of day is merely added, so an hour of 24 gives the next
  // midnight.
  const std::chrono::sys_days day = std::chrono::year(date.year) / date.month / date.day;
  return day.time_since_epoch().count() * DAY_SEC + date.hour * HOUR_SEC + date.minute * MIN_SEC +
         date.second;
}

int64_t TimeManager::ToUTCTime(std::string_view dateStr) { return data::clockDate(dateStr); }

CalendarTime TimeManager::ToLocalTime(int64_t utcTime) {
  // Shifts the time by the zone's offset at that very time, then splits it as if it were UTC.
  return ToCalendarTime(utcTime + secondsFromUTC(utcTime));
}

int TimeManager::GetLocalDateDiffMinutesUTC() {
  return static_cast<int>(secondsFromUTC(std::time(nullptr)) / MIN_SEC);
}

int64_t TimeManager::NowDayTime() { return dayOf(GetCurrentUTCTime()) * DAY_SEC; }

int64_t TimeManager::EndOfThisMonthTime() {
  const CalendarTime now = ToCalendarTime(GetCurrentUTCTime());
  const std::chrono::sys_days last = std::chrono::year(now.year) / now.month / std::chrono::last;
  // One second before the day after the last one begins, so leap years need no case of their own.
  return (last.time_since_epoch().count() + 1) * DAY_SEC - 1;
}

int TimeManager::ToDayOfWeek(int64_t time) {
  // c_encoding counts from 0 for Sunday to 6 for Saturday.
  return static_cast<int>(
      std::chrono::weekday(std::chrono::sys_days(std::chrono::days(dayOf(time)))).c_encoding());
}

bool TimeManager::IsDayPassed(int64_t checkTime, int64_t fromTime) {
  // Compares days, not durations: two seconds around midnight are enough, while 23 hours within
  // one day are not.
  return checkTime == 0 || dayOf(checkTime) < dayOf(orNow(fromTime));
}

int64_t TimeManager::ClosestHourTime(int64_t from, int hour) {
  from = orNow(from);
  const int64_t today = dayOf(from) * DAY_SEC + hour * HOUR_SEC;
  // Only a later `from` moves on to tomorrow: for hour 12, 12:00:00 returns itself and 12:00:01
  // the next noon.
  return from > today ? today + DAY_SEC : today;
}
