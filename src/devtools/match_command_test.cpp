#include "devtools/match_command.h"

#include <gmock/gmock.h>

TEST(MatchCommand, TakesItsWordsOut) {
  std::vector<std::string> words{"--other", "--match", "computer", "--seed", "3"};
  EXPECT_EQ(devtools::takeSeed(words), 3);
  EXPECT_EQ(devtools::matchAskedFor(words), devtools::AskedMatch::computer);
  EXPECT_THAT(words, testing::ElementsAre("--other"));
  EXPECT_FALSE(devtools::matchAskedFor(words));
  for (std::vector<std::string> wrong :
       {std::vector<std::string>{"--match"}, {"--match", "three"}, {"--seed", "x"}, {"--seed", ""}})
    EXPECT_THROW((devtools::takeSeed(wrong), devtools::matchAskedFor(wrong)), std::invalid_argument);
}
