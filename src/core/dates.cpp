/*
 * Reads dates with a cursor that moves along the text: utcSeconds takes a day, then perhaps a time
 * and a zone, and refuses the text if anything is left over. The other readers build on it and
 * differ in what they make of a text that is no date. dateText writes a form that utcSeconds can
 * read back.
 */
#include "core/dates.h"

#include <charconv>

#include "engine/log.h"

namespace data {
namespace {

// The unread rest of the text. A step that doesn't match leaves it as it was.
struct Cursor {
  std::string_view left;

  void blanks() { left.remove_prefix(std::min(left.find_first_not_of(' '), left.size())); }
  bool take(std::string_view any) {
    if (left.empty() || any.find(left[0]) == any.npos) return false;
    left.remove_prefix(1);
    return true;
  }
  // Only the text is put in capitals, so the word must be given in capitals.
  bool takeWord(std::string_view word) {
    if (!std::ranges::equal(left.substr(0, word.size()), word, {}, [](char c) { return std::toupper(c); }))
      return false;
    left.remove_prefix(word.size());
    return true;
  }
  // A longer run of digits is refused, not split, so "20240101" doesn't pass as a year. The
  // callers allow nine digits at most, which fit an int.
  std::optional<int> number(size_t longest) {
    const size_t digits = std::min(left.find_first_not_of("0123456789"), left.size());
    int value = 0;
    if (digits == 0 || digits > longest) return {};
    std::from_chars(left.data(), left.data() + digits, value);
    left.remove_prefix(digits);
    return value;
  }
};

// 2024-3-1, 2024/3/1 or 3/1/2024
std::optional<std::chrono::year_month_day> calendarDay(Cursor& at) {
  // The length of the first number decides the order: with four digits the year leads, otherwise
  // it is month, day, year.
  const size_t digits = at.left.find_first_not_of("0123456789");
  std::array<std::optional<int>, 3> parts;
  for (size_t i = 0; i < parts.size(); ++i) {
    if (i && !at.take("-/.")) return {};
    parts[i] = at.number(4);
    if (!parts[i]) return {};
  }
  const bool yearFirst = digits == 4;
  const auto year = std::chrono::year{*parts[yearFirst ? 0 : 2]};
  const auto month = std::chrono::month{static_cast<unsigned>(*parts[yearFirst ? 1 : 0])};
  const auto day = year / month / *parts[yearFirst ? 2 : 1];
  // Refuses days that the calendar lacks, such as 2023-02-29, and the year 0.
  if (!day.ok() || year < std::chrono::year{1}) return {};
  return day;
}

std::optional<int> timeOfDay(Cursor& at) {
  const auto hour = at.number(2);
  if (!hour || !at.take(":")) return {};
  const auto minute = at.number(2);
  std::optional<int> second = 0;
  if (at.take(":")) {
    second = at.number(2);
    if (at.take(".") && !at.number(9)) return {};
  }
  if (!minute || !second || *hour > 23 || *minute > 59 || *second > 59) return {};
  // These blanks go even when no AM or PM follows, which lets a zone stand apart, as in "19:00:00
  // -05:00".
  at.blanks();
  const bool morning = at.takeWord("AM"), afternoon = !morning && at.takeWord("PM");
  if ((morning || afternoon) && (*hour < 1 || *hour > 12)) return {};
  // 12 % 12 is 0, so 12 AM is hour 0 and 12 PM is hour 12.
  const int hours = morning || afternoon ? *hour % 12 + (afternoon ? 12 : 0) : *hour;
  return hours * 3600 + *minute * 60 + *second;
}

}  // namespace

std::optional<int64_t> utcSeconds(std::string_view text) {
  Cursor at{text};
  at.blanks();
  const auto day = calendarDay(at);
  if (!day) return {};
  int time = 0;
  // This also takes a blank at the end of a plain day; the rest is then empty and the time stays
  // 0.
  if (at.take("T ")) {
    at.blanks();
    if (!at.left.empty()) {
      const auto read = timeOfDay(at);
      if (!read) return {};
      time = *read;
      // A zone may follow: "Z" or "+09:00".
      const bool isEast = at.left.starts_with('+');
      if (at.take("+-")) {
        const auto offset = timeOfDay(at);
        if (!offset) return {};
        // Clocks in the east are ahead of UTC: 09:00 at +09:00 becomes 0. 19:00 at -05:00 becomes
        // 24 hours, which the sum below carries into the next day.
        time += isEast ? -*offset : *offset;
      } else {
        at.take("Z");
      }
    }
  }
  at.blanks();
  if (!at.left.empty()) return {};
  const std::chrono::sys_seconds midnight = std::chrono::sys_days(*day);
  return midnight.time_since_epoch().count() + time;
}

int64_t tableDate(std::string_view text) {
  const auto seconds = utcSeconds(text);
  if (!seconds && !text.empty() && text != "-1") engine::logWarning(text);
  return seconds.value_or(-1);
}

int64_t clockDate(std::string_view text) { return utcSeconds(text).value_or(0); }
int64_t shopDate(std::string_view text) { return text == " -1" ? -1 : clockDate(text); }

std::string dateText(int64_t seconds) {
  if (seconds < 0) return "-1";
  const std::chrono::sys_seconds time{std::chrono::seconds(seconds)};
  const auto today = std::chrono::floor<std::chrono::days>(time);
  const std::chrono::year_month_day date(today);
  const std::chrono::hh_mm_ss clock(time - today);
  char text[32];
  std::snprintf(text, sizeof text, "%04d-%02u-%02u %02d:%02d:%02d", int(date.year()), unsigned(date.month()),
                unsigned(date.day()), int(clock.hours().count()), int(clock.minutes().count()),
                int(clock.seconds().count()));
  return text;
}

std::string dayText(int64_t seconds) {
  const std::string date = dateText(seconds);
  // "-1" has no blank: find gives npos, and the whole text stays.
  return date.substr(0, date.find(' '));
}

}  // namespace data
