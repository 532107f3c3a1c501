/*
 * Checks how a local match is read from command line words, and which words are refused.
 */
#include "match/local/local_match.h"

#include <gmock/gmock.h>

TEST(LocalMatch, TheCommandLineAsksForOne) {
  std::vector<std::string> words{"--other", "--match", "computer", "--seed", "3"};
  const auto match = matchAskedFor(words);
  ASSERT_TRUE(match);
  EXPECT_FALSE(match->seats[0].isComputer);
  EXPECT_TRUE(match->seats[1].isComputer);
  // The words that were understood are taken out of the list, so asking a second time finds no
  // match.
  EXPECT_THAT(words, testing::ElementsAre("--other"));
  EXPECT_FALSE(matchAskedFor(words));
  // A missing or unknown opponent and a seed that isn't a number are errors.
  for (std::vector<std::string> wrong : {std::vector<std::string>{"--match"},
                                         {"--match", "three"},
                                         {"--match", "two", "--seed", "x"},
                                         {"--match", "two", "--seed", ""}})
    EXPECT_THROW(matchAskedFor(wrong), std::invalid_argument) << wrong.back();
}
