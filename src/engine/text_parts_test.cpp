#include "engine/text_parts.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

using testing::ElementsAre;

TEST(TextParts, EmptyOnesCountBetweenLettersButNotBetweenWords) {
  EXPECT_THAT(splitAt("1;;x,", ";,"), ElementsAre("1", "", "x"));
  EXPECT_THAT(splitAt("", ";"), ElementsAre());
  EXPECT_THAT(filledParts("##a####b#c##", "##"), ElementsAre("a", "b#c"));
}

}  // namespace
}  // namespace engine
