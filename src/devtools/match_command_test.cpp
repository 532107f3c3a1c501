#include "devtools/match_command.h"

#include <gmock/gmock.h>

TEST(MatchCommand, TakesItsWordsOut) {
  std::vector<std::string> words{"--other", "--match", "computer", "--seed", "3"};
  EXPECT_EQ(devtools::takeSeed(words), 3);
  EXPECT_EQ(devtools::takeMatch(words), devtools::AskedMatch::computer);
  EXPECT_THAT(words, testing::ElementsAre("--other"));
  EXPECT_FALSE(devtools::takeMatch(words));
  for (std::vector<std::string> wrong :
       {std::vector<std::string>{"--match"}, {"--match", "three"}, {"--seed", "x"}, {"--seed", ""}})
    EXPECT_THROW((devtools::takeSeed(wrong), devtools::takeMatch(wrong)), std::invalid_argument);
}
