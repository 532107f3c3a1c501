#include "core/initial_consonants.h"

#include <gmock/gmock.h>

#include "core/pattern.h"

namespace {

TEST(InitialConsonants, StandForTheirSyllables) {
  const std::pair<const char*, const char*> cases[] = {
      {"ㄱ ㄴ", "[가-깋][나-닣]"}, {"가ㄴ", "[나-닣]"}, {"ㅎ", "[하-힣]"}, {"ㄳㅏa", ""}};
  for (const auto& [word, pattern] : cases) EXPECT_EQ(util::GetPattern(word), pattern);
  EXPECT_TRUE(Pattern(util::GetPattern("ㄱㅅ")).isFoundIn("빠른검색"));
}

}  // namespace
