/*
 * Checks how numbers are written in standard formats and patterns, how placeholders are filled,
 * and which texts are refused.
 */
#include "text/format.h"

#include <gtest/gtest.h>

using text::Value;

// Besides plain cases these cover the edges: the smallest integer, carries through several nines,
// a minus that rounding removes, optional digits and patterns with sections.
TEST(TextFormat, WritesNumbersAsTheirFormatSays) {
  const struct {
    Value value;
    const char *format, *written;
  } cases[] = {
      {42, "", "42"},
      {INT64_MIN, "", "-9223372036854775808"},
      {0.5f, "", "0.5"},
      {1e6, "", "1000000"},
      {1234567, "N0", "1,234,567"},
      {-999, "N0", "-999"},
      {-1000, "N0", "-1,000"},
      {999.5, "N0", "1,000"},
      {2.675, "F2", "2.68"},
      {0.001, "N", "0.00"},
      {-0.001, "F1", "0.0"},
      {7, "D3", "007"},
      {255, "X4", "00FF"},
      {0.125, "P1", "12.5 %"},
      {5, "00", "05"},
      {100, "00", "100"},
      {-5, "000", "-005"},
      {1234.5, "#,##0.0", "1,234.5"},
      {1234.5, "#,##0.##", "1,234.5"},
      {0, "#", ""},
      {0.25, "0%", "25%"},
      {3, "x0 times", "x3 times"},
      {-3, "0;(0);none", "(3)"},
      {0, "0;(0);none", "none"},
      {"text", "N0", "text"},
      {Value(), "N0", ""},
  };
  for (const auto& [value, format, written] : cases)
    EXPECT_EQ(value.write(format), std::optional<std::string>(written)) << '"' << format << '"';
  // D takes whole numbers only, and Q is a letter without a format; both give nothing instead of a
  // text.
  EXPECT_EQ(Value(1.5).write("D"), std::nullopt);
  EXPECT_EQ(Value(1).write("Q2"), std::nullopt);
}

TEST(TextFormat, FillsPlaceholders) {
  const struct {
    const char *text, *filled;
  } cases[] = {
      {"{1} of {0}", "b of 7"},
      {"{0:00}:{0}", "07:7"},
      {"[{1,3}|{1,-3}]", "[  b|b  ]"},
      {"{{{0}}}", "{7}"},
      {"", ""},
  };
  // Index 0 is the number 7 and index 1 the text "b".
  for (const auto& [text, filled] : cases) EXPECT_EQ(text::format(text, 7, "b"), filled);
}

TEST(TextFormat, LeavesAloneWhatCannotBeFilled) {
  // These have single braces, bad indexes, a width over the limit or an unknown format. In "{{0}"
  // the first two braces make one, which leaves the last brace single.
  for (const char* broken : {"{", "}", "{0", "{}", "{2}", "{-1}", "{x}", "{99999999999}", "{0,2000000000}",
                             "{0:Q5}", "{{0}", "100 %}"}) {
    // fill reports the failure, while format gives the text back unchanged.
    EXPECT_EQ(text::fill(broken, {7, "b"}), std::nullopt) << broken;
    EXPECT_EQ(text::format(broken, 7, "b"), broken);
  }
}
