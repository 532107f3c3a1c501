// The game server's clock. All schedules compare with it, never with the device's.
//
// Times are seconds since 1970. Days begin at 00:00 UTC, weeks on Sunday. Without an engine's world, as in
// tests of models, the clock stands still between two settings.
#pragma once

#include <cstdint>
#include <string_view>

struct CalendarTime {
  int year = 1970, month = 1, day = 1;  // month and day count from 1
  int hour = 0, minute = 0, second = 0;
  bool operator==(const CalendarTime&) const = default;
};

class TimeManager {
 public:
  static constexpr int64_t MIN_SEC = 60;
  static constexpr int64_t HOUR_SEC = 3600;
  static constexpr int64_t DAY_SEC = 86400;
  static constexpr int WEEK_DAY = 7;

  static int64_t GetCurrentUTCTime();
  static int64_t GetCurrentUTCMillisecondTime();

  // --- what the server tells
  static void SetUTCStandard(int64_t std);
  static void SetUTCStandardMillisecond(int64_t std);
  static void SendServerTime();  // to be called when the server is asked for the time
  // To be called when the server has answered; the clock then adds the time that the answer took.
  static void ReceiveServerTime();

  // For developers: moves the clock.
  static void AddTestAddTime(int64_t addTime);
  static void ResetestAddTime();

  static int64_t ConnectRewardTime();  // seconds since ReSetConnectRewardTime
  static void ReSetConnectRewardTime();

  // --- conversions
  static CalendarTime ToCalendarTime(int64_t unixTime);
  static int64_t ToUTCTime(const CalendarTime& date);
  static int64_t ToUTCTime(std::string_view dateStr);  // 0 for a text that is no date
  static CalendarTime ToLocalTime(int64_t utcTime);
  static CalendarTime GetCurrentLocalTime() { return ToLocalTime(GetCurrentUTCTime()); }
  static int GetLocalDateDiffMinutesUTC();  // positive east of Greenwich

  // --- the calendar
  static int NowYear() { return ToCalendarTime(GetCurrentUTCTime()).year; }
  static int NowMonth() { return ToCalendarTime(GetCurrentUTCTime()).month; }
  static int NowDay() { return ToCalendarTime(GetCurrentUTCTime()).day; }
  static int64_t NowDayTime();          // the time at which today began
  static int64_t EndOfThisMonthTime();  // the last second of this month
  static int ToDayOfWeek(int64_t time);
  static int NowDayOfWeek() { return ToDayOfWeek(GetCurrentUTCTime()); }
  // For these two, -1 as `fromTime` or `from` stands for now.
  static bool IsDayPassed(int64_t checkTime, int64_t fromTime);  // true also for a `checkTime` of 0
  // The first time from `from` on at which the clock shows that hour.
  static int64_t ClosestHourTime(int64_t from, int hour);
};

inline int64_t now() { return TimeManager::GetCurrentUTCTime(); }
