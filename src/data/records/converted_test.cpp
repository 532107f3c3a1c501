#include "data/records/converted.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

TEST(Converted, NumbersMayHaveWhiteSpaceAroundThem) {
  EXPECT_EQ(data::integer("\t42\r\n"), 42);
  EXPECT_EQ(data::integer("+42"), 42);
  EXPECT_EQ(data::integer("4\n2"), std::nullopt);
  EXPECT_EQ(data::integer("+-42"), std::nullopt);
}

TEST(Converted, ListsKeepTheirEmptyParts) {
  EXPECT_THAT(data::splitAt("1;;x,", ";,"), ElementsAre("1", "", "x"));
  EXPECT_THAT(data::splitAt("", ";"), ElementsAre());
}

}  // namespace
