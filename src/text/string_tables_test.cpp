#include "text/string_tables.h"

#include <gtest/gtest.h>

#include "testing/log_watch.h"
#include "text/test_texts.h"

namespace {

using namespace std::string_view_literals;

struct StringTablesTest : testing::Test {
  TestTexts texts{{{"hello", "안녕"},
                   {"turns", "{0} turns"},
                   {"both", "{0} and {1:N0}"},
                   {"broken", "{0} and {"},
                   {"beyond", "{0} and {7}"},
                   {"self", "self"},
                   {"none", {}},
                   {"empty", "\0\0"sv},
                   {" spaced\t", "x\0y"sv}}};
  StringManager& strings = StringManager::Instance();
};

TEST_F(StringTablesTest, LooksInTheLanguageThenInEnglishThenShowsTheKey) {
  texts.add({{"hello", "Hello"}, {"bye", "Bye"}, {"none", "None"}}, true);
  const struct {
    const char *key, *text;
    bool valid;
  } cases[] = {
      {"hello", "안녕", true}, {"bye", "Bye", true}, {"nowhere", "nowhere", false}, {"self", "self", false},
      {"none", "none", false}, {"empty", "", true},  {"spaced", "x", true},
  };
  for (const auto& [key, text, valid] : cases) {
    EXPECT_EQ(strings.GetString(key), text);
    EXPECT_EQ(strings.IsStringKeyValid(key), valid) << key;
  }
}

TEST_F(StringTablesTest, FillsTexts) {
  EXPECT_EQ(strings.GetString("turns", 3), "3 turns");
  EXPECT_EQ(strings.GetString("broken", 3), "{0} and {");
  EXPECT_EQ(strings.GetString("nowhere", 3), "nowhere");

  EXPECT_EQ(strings.Format("both", {"a", 1500}), "a and 1,500");
  EXPECT_EQ(strings.Format("turns", {1, 2}), "turns");
  EXPECT_EQ(strings.Format("beyond", {1}), "{0} and {7}");

  EXPECT_EQ(strings.GetSpecialString("both", "a"), "a and {1}");
  EXPECT_EQ(strings.GetSpecialString("turns", 1, 2), "1 turns");
  EXPECT_EQ(strings.GetSpecialString("broken", 1), "{0} and {");
  EXPECT_EQ(strings.GetSpecialString("hello", 1), "안녕");

  EXPECT_EQ(strings.GetSpecialString2("nowhere", {"a", 2}), "nowhere,a,2");
  EXPECT_EQ(strings.GetSpecialString2("both", {"a", "b"}), "a and b");
  EXPECT_EQ(strings.GetSpecialString2("both", {1, 2, 3, 4, 5, 6}), "{0} and {1}");
  EXPECT_EQ(strings.GetSpecialString2("broken", {1}), "");
}

TEST_F(StringTablesTest, TheFirstRecordCountsExceptOnTheFirstLoad) {
  expectError("null string key");
  const auto file = stringFile({{"a", "one"}, {"a", "two"}, {"", "nobody"}});
  strings.BinaryReaderToStringInfo(file, false, false);
  EXPECT_EQ(strings.GetString("a"), "one");
  strings.BinaryReaderToStringInfo(file, true, false);
  EXPECT_EQ(strings.GetString("a"), "two");
  EXPECT_EQ(strings.GetString(""), "");
}

TEST_F(StringTablesTest, AFileThatBreaksOffKeepsWhatCameBefore) {
  expectError("ends inside a record");
  const auto whole = stringFile({{"a", "one"}, {"b", "two", "24"}});
  for (size_t length = whole.size() - 1; length > whole.size() / 2; --length) {
    strings.Clear();
    strings.BinaryReaderToStringInfo(std::span(whole).first(length), false, false);
    EXPECT_EQ(strings.GetString("a"), "one");
    EXPECT_EQ(strings.GetString("b"), "b");
  }
  strings.BinaryReaderToStringInfo(std::vector<uint8_t>{255, 255, 255, 255, 'x'}, false, false);
}

TEST_F(StringTablesTest, AFileOfMillionsOfTextsEndsEarly) {
  expectError("goes on after");
  constexpr size_t many = 300'000, emptyRecord = 12;
  auto file = stringFile({{"a", "one"}});
  file.resize(file.size() + many * emptyRecord);
  std::ranges::copy(stringFile({{"b", "two"}}), std::back_inserter(file));
  strings.BinaryReaderToStringInfo(file, false, false);
  EXPECT_EQ(strings.GetString("a"), "one");
  EXPECT_EQ(strings.GetString("b"), "b");
}

TEST(StringFiles, HoldAFewTextsBeforeTheRestIsLoaded) {
  const TestTexts none;
  StringManager& strings = StringManager::Instance();
  strings.LoadFirstData("en");
  EXPECT_EQ(strings.GetString("b1017"), "OK");
  EXPECT_EQ(strings.GetString("s3164"), "s3164");
  strings.LoadData("en");
  EXPECT_EQ(strings.GetString("s3164"), "Friendly match");
}

}  // namespace
