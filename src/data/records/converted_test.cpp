/*
 * Pins what integer() accepts: white space at both ends and one sign, nothing between digits.
 */
#include "data/records/converted.h"

#include <gtest/gtest.h>

namespace {

TEST(Converted, NumbersMayHaveWhiteSpaceAroundThem) {
  EXPECT_EQ(data::integer("\t42\r\n"), 42);
  EXPECT_EQ(data::integer("+42"), 42);
  EXPECT_EQ(data::integer("4\n2"), std::nullopt);
  EXPECT_EQ(data::integer("+-42"), std::nullopt);
}

}  // namespace
