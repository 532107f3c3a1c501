// Count-downs, how long ago something was, and the names of days and months. Times are seconds.
#pragma once

#include "text/string_tables.h"

struct CalendarTime;

class TimeTexts : public virtual StringTables {
 public:
  // --- fixed patterns
  std::string TimeToStrHMS(int64_t time) const;  // 01:02:03
  std::string TimeToStrMS(int64_t time) const;   // 02:03, without the hours
  std::string TimeToStrHM(int64_t time) const;   // 01:02
  std::string TimeToStrDHM(int64_t time) const;  // 01D02H03M

  // --- in words
  std::string TimeToStrDay(int64_t time, std::string_view customStringID = {}) const;  // begun days
  std::string TimeToStrDayOrHourMin(int64_t time) const;
  std::string TimeToStrHourMin(int64_t time) const;
  std::string TimeToStrHour(int64_t time) const;
  std::string TimeToStrMinBefore(int64_t time) const;   // so many minutes, hours or days ago
  std::string TimeToStrHourBefore(int64_t time) const;  // so many hours or days ago

  // --- up to a day as 01:02:03, then in days
  std::string TimeToStr(int64_t time, bool useColor) const;
  // Without a key of its own, `useColor` chooses the other way round than in TimeToStr.
  std::string TimeToStringKey(int64_t time, std::string_view colorStringKey, bool useColor) const;

  // --- the calendar; days of the week from 0, Sunday
  std::string GetDayOfWeekString(int day_of_week) const;
  std::string GetDayOfWeekStringSingle(int day_of_week) const;  // the short name
  std::string GetDayOfWeekStringSingle(const CalendarTime& date) const;
  std::string GetNowDayOfWeek() const;
  std::string GetNowDayOfWeekSingle() const;
  static std::string GetEnglishMonth(int iMonth);  // "Jan."
  static std::string GetEnglishDay(int iDay);      // "1st"
};
