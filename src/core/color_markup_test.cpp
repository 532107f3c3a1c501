/*
 * Checks both notations with an opaque and a half transparent colour; alpha is the last two
 * digits.
 */
#include "core/color_markup.h"

#include <gtest/gtest.h>

TEST(ColorMarkup, NamesTheColour) {
  EXPECT_EQ(ExtensionDefine::ToColor("five", engine::Color::hex(0xff0000ff)),
            "<color=#FF0000FF>five</color>");
  EXPECT_EQ(ExtensionDefine::ToWidgetColor("five", engine::Color::hex(0x33669980)), "[33669980]five[-]");
}
