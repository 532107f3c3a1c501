/*
 * Checks the readers against one table of texts, and that written dates are read back as the same
 * number.
 */
#include "core/dates.h"

#include <gtest/gtest.h>

namespace data {
namespace {

TEST(Dates, ReadsWhatTablesAndServicesWrite) {
  // 1704067200 is the midnight in UTC that begins 2024, which several notations and zones must all
  // reach. An empty value marks a text that is no date.
  const std::pair<const char*, std::optional<int64_t>> cases[] = {
      {"2024-01-01 00:00:00", 1704067200},
      {"2024-01-01", 1704067200},
      {"2024-1-1 9:05", 1704099900},
      {"2024/01/01 00:00:01.999", 1704067201},
      {"2024-01-01T23:59:59", 1704153599},
      {"2024-01-01T00:00:00.5Z", 1704067200},
      {"2024-01-01T09:00:00+09:00", 1704067200},
      {"2023-12-31 19:00:00 -05:00", 1704067200},
      {"1/2/2024 12:30:00 AM", 1704155400},
      {"1/2/2024 12:30:00 pm", 1704198600},
      {" 2024-02-29 00:00:00 ", 1709164800},
      {"1969-12-31 23:59:59", -1},
      {"2023-02-29", {}},
      {"2024-13-01", {}},
      {"2024-01-01 24:00:00", {}},
      {"2024-01-01 00:00:00 x", {}},
      {"20240101", {}},
      {"2024", {}},
      {"abc", {}},
      {"-1", {}},
      {"", {}},
  };
  for (const auto& [text, seconds] : cases) {
    EXPECT_EQ(utcSeconds(text), seconds) << text;
    // The last second of 1969 is a real date, but its -1 looks the same here as no date.
    EXPECT_EQ(tableDate(text), seconds.value_or(-1)) << text;
    EXPECT_EQ(clockDate(text), seconds.value_or(0)) << text;
  }
  EXPECT_EQ(shopDate(" -1"), -1);
  // Without its blank this is merely no date, hence 0.
  EXPECT_EQ(shopDate("-1"), 0);
}

TEST(Dates, AreWrittenSoThatTheyReadTheSame) {
  // The last number is 23:59:59 on a leap day, 2024-02-29.
  for (int64_t seconds : {int64_t{-1}, int64_t{0}, int64_t{1709251199}}) {
    const std::string text = dateText(seconds);
    EXPECT_EQ(tableDate(text), seconds) << text;
  }
}

}  // namespace
}  // namespace data
