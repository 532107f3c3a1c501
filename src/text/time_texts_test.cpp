#include "text/time_texts.h"

#include <gtest/gtest.h>

#include "text/test_texts.h"
#include "text/time_left.h"

// Without texts, the unfilled keys would hide the numbers; these show both.
TEST(TimeTexts, ChooseTheirWords) {
  const TestTexts texts{{"DATE_DAY", "day {0}"},
                        {"DATE_DAY2", "day2 {0}"},
                        {"mine", "mine {0}"},
                        {"s_time_HM", "{0} h {1} m"},
                        {"s_time_H", "{0} h"},
                        {"s_time_M", "{0} m"},
                        {"DATE_MIN_BEFORE", "{0} m ago"},
                        {"DATE_HOUR_BEFORE", "{0} h ago"},
                        {"Saturday1", "Saturday"},
                        {"Saturday2", "Sat"},
                        {"SKILL_EVENT_TIME_HOUR", "{0} h"},
                        {"Craft_Day_Time", "{0} left"}};
  const std::pair<std::string, const char*> cases[] = {
      {strings().TimeToStrHMS(-5), "00:00:00"},
      {strings().TimeToStrHMS(3723), "01:02:03"},
      {strings().TimeToStrHMS(360000), "100:00:00"},
      {strings().TimeToStrMS(3723), "02:03"},
      {strings().TimeToStrHM(3723), "01:02"},
      {strings().TimeToStrMS(-5), "00:00"},
      {strings().TimeToStrHM(-61), "00:00"},
      {strings().TimeToStrDHM(93784), "01D02H03M"},
      {strings().TimeToStrDHM(-61), "00D00H00M"},
      {strings().TimeToStrDay(86399), "day 1"},
      {strings().TimeToStrDay(86400), "day 2"},
      {strings().TimeToStrDay(1, "mine"), "mine 1"},
      {strings().TimeToStrDayOrHourMin(86400), "24 h"},
      {strings().TimeToStrDayOrHourMin(86401), "day 2"},
      {strings().TimeToStrHourMin(59), "0 m"},
      {strings().TimeToStrHourMin(7200), "2 h"},
      {strings().TimeToStrHourMin(7260), "2 h 1 m"},
      {strings().TimeToStrMinBefore(0), "1 m ago"},
      {strings().TimeToStrMinBefore(3540), "60 m ago"},
      {strings().TimeToStrMinBefore(3541), "1 h ago"},
      {strings().TimeToStrMinBefore(86341), "day 2"},
      {strings().TimeToStrHourBefore(82800), "24 h ago"},
      {strings().TimeToStrHourBefore(82801), "day 2"},
      {strings().TimeToStr(86400, true), "24:00:00"},
      {strings().TimeToStr(86401, true), "day 2"},
      {strings().TimeToStr(86401, false), "day2 2"},
      {strings().TimeToStringKey(86401, "", true), "day2 2"},
      {strings().TimeToStringKey(86401, "", false), "day 2"},
      {strings().TimeToStringKey(86401, "mine", true), "mine 2"},
      {text::timeLeft(86400), "24:00:00 h left"},
      {text::timeLeft(86401), "day 2 left"},
      {text::timeLeftToTheMinute(3723), "01:02 left"},
      {text::timeLeftToTheMinute(86401), "day 2 left"},
      {strings().GetDayOfWeekString(6), "Saturday"},
      {strings().GetDayOfWeekStringSingle(6), "Sat"},
      {strings().GetDayOfWeekString(7), ""},
      {strings().GetEnglishMonth(9), "Sept."},
      {strings().GetEnglishMonth(13), "13"},
      {strings().GetEnglishDay(0), "0"},
      {strings().GetEnglishDay(13), "13th"},
      {strings().GetEnglishDay(23), "23rd"},
      {strings().GetEnglishDay(31), "31st"},
  };
  for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}
