#include "text/time_texts.h"

#include "core/time_manager.h"
#include "text/word_forms.h"

namespace {

constexpr int64_t minute = TimeManager::MIN_SEC, hour = TimeManager::HOUR_SEC, day = TimeManager::DAY_SEC;

std::string dayName(const StringTables& strings, int day_of_week, int variant) {
  static constexpr std::string_view names[] = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                               "Thursday", "Friday", "Saturday"};
  if (day_of_week < 0 || day_of_week >= TimeManager::WEEK_DAY) return "";
  return strings.GetString(std::string(names[day_of_week]) + std::to_string(variant));
}

}  // namespace

// These four texts stay at zero once the time is over.
std::string TimeTexts::TimeToStrHMS(int64_t time) const {
  time = std::max<int64_t>(time, 0);
  return text::format("{0:00}:{1:00}:{2:00}", time / hour, time % hour / minute, time % minute);
}

std::string TimeTexts::TimeToStrMS(int64_t time) const {
  time = std::max<int64_t>(time, 0);
  return text::format("{0:00}:{1:00}", time % hour / minute, time % minute);
}

std::string TimeTexts::TimeToStrHM(int64_t time) const {
  time = std::max<int64_t>(time, 0);
  return text::format("{0:00}:{1:00}", time / hour, time % hour / minute);
}

std::string TimeTexts::TimeToStrDHM(int64_t time) const {
  time = std::max<int64_t>(time, 0);
  return text::format("{0:00}D{1:00}H{2:00}M", time / day, time % day / hour, time % hour / minute);
}

std::string TimeTexts::TimeToStrDay(int64_t time, std::string_view customStringID) const {
  return GetSpecialString(customStringID.empty() ? "DATE_DAY" : customStringID, time / day + 1);
}

std::string TimeTexts::TimeToStrDayOrHourMin(int64_t time) const {
  return time > day ? TimeToStrDay(time) : TimeToStrHourMin(time);
}

std::string TimeTexts::TimeToStrHourMin(int64_t time) const {
  const int64_t hours = time / hour, minutes = time % hour / minute;
  if (hours == 0) return GetSpecialString("s_time_M", minutes);
  return minutes == 0 ? TimeToStrHour(time) : GetSpecialString("s_time_HM", hours, minutes);
}

std::string TimeTexts::TimeToStrHour(int64_t time) const { return GetSpecialString("s_time_H", time / hour); }

std::string TimeTexts::TimeToStrMinBefore(int64_t time) const {
  time += minute;
  if (time > day) return TimeToStrDay(time);
  return time > hour ? GetSpecialString("DATE_HOUR_BEFORE", time / hour)
                     : GetSpecialString("DATE_MIN_BEFORE", time / minute);
}

std::string TimeTexts::TimeToStrHourBefore(int64_t time) const {
  time += hour;
  return time > day ? TimeToStrDay(time) : GetSpecialString("DATE_HOUR_BEFORE", time / hour);
}

std::string TimeTexts::TimeToStr(int64_t time, bool useColor) const {
  return time > day ? TimeToStrDay(time, useColor ? "DATE_DAY" : "DATE_DAY2") : TimeToStrHMS(time);
}

std::string TimeTexts::TimeToStringKey(int64_t time, std::string_view colorStringKey, bool useColor) const {
  if (time <= day) return TimeToStrHMS(time);
  return TimeToStrDay(time, colorStringKey.empty() && useColor ? "DATE_DAY2" : colorStringKey);
}

std::string TimeTexts::GetDayOfWeekString(int day_of_week) const { return dayName(*this, day_of_week, 1); }
std::string TimeTexts::GetDayOfWeekStringSingle(int day_of_week) const {
  return dayName(*this, day_of_week, 2);
}
std::string TimeTexts::GetDayOfWeekStringSingle(const CalendarTime& date) const {
  return GetDayOfWeekStringSingle(TimeManager::ToDayOfWeek(TimeManager::ToUTCTime(date)));
}
std::string TimeTexts::GetNowDayOfWeek() const { return GetDayOfWeekString(TimeManager::NowDayOfWeek()); }
std::string TimeTexts::GetNowDayOfWeekSingle() const {
  return GetDayOfWeekStringSingle(TimeManager::NowDayOfWeek());
}

std::string TimeTexts::GetEnglishMonth(int iMonth) {
  static constexpr const char* names[] = {"Jan.", "Feb.", "Mar.",  "Apr.", "May.", "June",
                                          "July", "Aug.", "Sept.", "Oct.", "Nov.", "Dec."};
  return iMonth >= 1 && iMonth <= 12 ? names[iMonth - 1] : std::to_string(iMonth);
}

std::string TimeTexts::GetEnglishDay(int iDay) {
  const std::string number = std::to_string(iDay);
  if (iDay < 1 || iDay > 31) return number;
  return number + std::string(text::ordinalEnding(iDay));
}
