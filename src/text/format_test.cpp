#include "text/format.h"

#include <gtest/gtest.h>

using text::Value;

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
  for (const auto& [text, filled] : cases) EXPECT_EQ(text::format(text, 7, "b"), filled);
}

TEST(TextFormat, LeavesAloneWhatCannotBeFilled) {
  for (const char* broken : {"{", "}", "{0", "{}", "{2}", "{-1}", "{x}", "{99999999999}", "{0,2000000000}",
                             "{0:Q5}", "{{0}", "100 %}"}) {
    EXPECT_EQ(text::fill(broken, {7, "b"}), std::nullopt) << broken;
    EXPECT_EQ(text::format(broken, 7, "b"), broken);
  }
}

TEST(TextFormat, ChoosesTheKoreanParticle) {
  const struct {
    const char *text, *name, *filled;
  } cases[] = {
      {"{0}을(를) 받았어요", "알", "알을 받았어요"},
      {"{0}을(를) 받았어요", "카드", "카드를 받았어요"},
      {"{0}이(가) {0}은(는) {0}과(와) {0}와(과)", "곰", "곰이 곰은 곰과 곰과"},
      {"{0}이(가) {0}은(는) {0}과(와) {0}와(과)", "여우", "여우가 여우는 여우와 여우와"},
      {"{0}(으)로", "부산", "부산으로"},
      {"{0}(으)로", "서울", "서울로"},
      {"{0}(으)로", "제주", "제주로"},
      // Signs, brackets and colour codes are silent.
      {"\"{0}\"은(는)", "곰", "\"곰\"은"},
      {"[ff0000]{0}[-]을(를)", "카드 (5장)!", "[ff0000]카드 (5장)![-]를"},
      {"{0}을(를)", "(곰)", "(곰)을"},
      // Digits and Latin letters as they are read.
      {"{0}이(가)", "여우3", "여우3이"},
      {"{0}이(가)", "곰2", "곰2가"},
      {"{0}(으)로", "7", "7로"},
      {"{0}(으)로", "10", "10으로"},
      {"{0}을(를)", "5M", "5M을"},
      {"{0}을(를)", "300K", "300K를"},
      {"{0}을(를)", "50%", "50%를"},
      {"{0}은(는)", "Kim", "Kim은"},
      {"{0}은(는)", "Anna", "Anna는"},
      {"{0}은(는)", "Jack", "Jack은"},
      {"{0}은(는)", "Mike", "Mike는"},
      {"{0}(으)로", "Apple", "Apple로"},
      // Nobody can tell.
      {"{0}을(를)", "", "을(를)"},
      {"{0}을(를)", "李", "李을(를)"},
      {"{0}을(를)", "{0}", "{0}을(를)"},
      // What players write stays as it is.
      {"{0}", "곰을(를)", "곰을(를)"},
  };
  for (const auto& [text, name, filled] : cases) EXPECT_EQ(text::format(text, name), filled) << name;
}

TEST(TextFormat, ChoosesThePlural) {
  const struct {
    const char *text, *number, *filled;
  } cases[] = {
      {"{0} turn(s) left", "1", "1 turn left"},
      {"{0} turn(s) left", "21", "21 turns left"},
      {"{0} more match(es)", "1", "1 more match"},
      {"{0} more match(es)", "0", "0 more matches"},
      {"[FFFFFF]{0}[-] city(ies)", "1", "[FFFFFF]1[-] city"},
      {"{0} city(ies)", "1,001", "1,001 cities"},
      {"{0} point(s)", "0.1", "0.1 points"},
      {"{0} point(s)", "{0}", "{0} point(s)"},
      {"Name(s): {0}", "1", "Name(s): 1"},
  };
  for (const auto& [text, number, filled] : cases) EXPECT_EQ(text::format(text, number), filled);
}
