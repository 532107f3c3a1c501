#include "text/time_left.h"

#include "core/time_manager.h"
#include "text/string_manager.h"
#include "text/text_of.h"

namespace {

std::string daysOr(const std::string& clock, int64_t seconds) {
  return text::of("Craft_Day_Time", seconds > TimeManager::DAY_SEC ? strings().TimeToStrDay(seconds) : clock);
}

}  // namespace

std::string text::timeLeftByClock(int64_t seconds) {
  return of("SKILL_EVENT_TIME_HOUR", strings().TimeToStrHMS(seconds));
}

std::string text::timeLeft(int64_t seconds) { return daysOr(timeLeftByClock(seconds), seconds); }

std::string text::timeLeftToTheMinute(int64_t seconds) {
  return daysOr(strings().TimeToStrHM(seconds), seconds);
}

std::string text::localClock(int64_t time) {
  const CalendarTime at = TimeManager::ToLocalTime(time);
  return format("{0:00}:{1:00}", at.hour, at.minute);
}
