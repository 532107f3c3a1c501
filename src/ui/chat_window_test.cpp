#include "ui/chat_window.h"

#include <gmock/gmock.h>

#include "widgets/label.h"
#include "widgets/test_screen.h"

namespace {

struct ChatStrip : testing::Test, widget::TestScreen {};

TEST_F(ChatStrip, ShowsALineAsFarAsItHasRoom) {
  widget::Label& strip = engine::Object::create("strip", &anchor).add<widget::Label>();
  strip.setSize(300, 26);
  strip.setFontSize(20);
  strip.setOverflow(widget::Overflow::clamp);
  const auto shown = [&](const std::string& text) {
    showLine(strip, "[ff0000]Ann[-]: " + text);
    EXPECT_LE(strip.printedSize(strip.text()).x, 300);
    return widget::stripMarkup(strip.text());
  };
  for (const bool isOneLine : {false, true}) {
    strip.setMultiLine(!isOneLine);
    EXPECT_EQ(shown("hello"), "Ann: hello");
    for (const std::string& text : {std::string(60, 'a'), "Good luck " + std::string(60, 'a')})
      EXPECT_THAT(shown(text), testing::MatchesRegex("Ann: (Good luck )?a+\\.\\.\\.")) << text;
  }
  strip.setWidth(45);
  EXPECT_THAT(shown("hello"), testing::MatchesRegex("An*\\.\\.\\.")) << "no part of a colour code is seen";
}

}  // namespace
