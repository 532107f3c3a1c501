/*
 * Checks which texts count as a colour code, how long it is and which colour it gives.
 */
#include "engine/markup.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Markup, AColourCodeCountsOnlyAtTheStartAndWhole) {
  const std::pair<std::string_view, size_t> cases[] = {
      {"[FF0000]red", 8}, {"[ff000080]", 10}, {"[-]", 3},      {"", 0},     {"[]", 0},
      {"[FF00]", 0},      {"[FF0000", 0},     {"1FF0000]", 0}, {" [-]", 0}, {"[GG0000]", 0}};
  for (const auto& [text, length] : cases) {
    Color color;
    bool back = false;
    EXPECT_EQ(colorCode(text, color, back), length) << text;
    EXPECT_EQ(back, length == 3) << text;
    // Eight letters mean opaque red; the ten-letter case ends in 80, which is 128 of 255.
    if (length > 3) EXPECT_EQ(color, Color(1, 0, 0, length == 10 ? 128 / 255.f : 1)) << text;
  }
}

}  // namespace
}  // namespace engine
