#include "engine/numbers.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Numbers, ExactOnesAreNothingButTheirDigits) {
  EXPECT_EQ(exactNumber<int>("-12"), -12);
  EXPECT_EQ(exactNumber<int>("ff", 16), 255);
  EXPECT_EQ(exactNumber<float>("0.5"), 0.5f);
  for (const char* text : {"", " 1", "+1", "1x", "1.5", "99999999999"})
    EXPECT_FALSE(exactNumber<int>(text)) << text;
  for (const char* text : {"inf", "-infinity", "nan", "1e999"})
    EXPECT_FALSE(exactNumber<float>(text)) << text;
}

TEST(Numbers, PeopleMayWriteBlanksAndAPlus) {
  EXPECT_EQ(toNumber<int>(" +7\n"), 7);
  EXPECT_EQ(toNumber<int>("-7 "), -7);
  for (const char* text : {"+-7", "+", "7 7", "+ 7"}) EXPECT_FALSE(toNumber<int>(text)) << text;
}

}  // namespace
}  // namespace engine
