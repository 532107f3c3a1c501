/*
 * Reads colours and writes them back, so that one comparison covers both directions.
 */
#include "core/color_texts.h"

#include <gmock/gmock.h>

namespace {

TEST(ColorTexts, AreReadOrBlack) {
  // Small letters are accepted; seven digits and a wrong letter give black.
  const std::pair<const char*, const char*> cases[] = {
      {"ff000080", "FF000080"}, {"FF00008", "000000FF"}, {"FF0000ZZ", "000000FF"}, {"", "000000FF"}};
  for (const auto& [text, read] : cases)
    EXPECT_EQ(util::GetHexStrFormColor(util::GetColorFromHexStr(text)), read);
  EXPECT_EQ(util::GetHexStrFormColor(util::GetColorFromHexStr_notAlpha("00FF00")), "00FF00FF");
}

}  // namespace
