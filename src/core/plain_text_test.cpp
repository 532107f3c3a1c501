/*
 * Checks the replacement of malformed sequences, case by case.
 */
#include "core/plain_text.h"

#include <gtest/gtest.h>

namespace data {
namespace {

TEST(PlainText, ReplacesMalformedSequences) {
  // A character cut short gives one U+FFFD, but C0 80 gives two and ED A0 80 three, one for each
  // byte.
  const std::pair<const char*, const char*> cases[] = {
      {"abc", "abc"},         {"\xEC\xA3\xBC", "\xEC\xA3\xBC"}, {"a\xFFz", "a\uFFFDz"},
      {"\xEC\xA3", "\uFFFD"}, {"\xC0\x80", "\uFFFD\uFFFD"},     {"\xED\xA0\x80", "\uFFFD\uFFFD\uFFFD"},
  };
  for (auto [from, to] : cases) EXPECT_EQ(repairedUtf8(from), to);
}

}  // namespace
}  // namespace data
