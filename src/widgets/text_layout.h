// Breaks a text into lines and finds the place of every letter: what labels draw and measure with.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "widgets/font.h"
#include "widgets/label.h"

namespace widget {

struct PlacedLetter {
  const Letter* letter;
  float x;  // from the start of its line, in units
  int line;
  int color;  // of `colors`, -1: the label's own
};

struct TextLayout {
  std::shared_ptr<Font> font;         // owns the letters, also after a change of language
  std::vector<PlacedLetter> letters;  // blanks included
  std::vector<float> lineWidths;
  std::vector<engine::Color> colors;
  float fontSize = 0;
  float lineHeight = 0;
  engine::Vec2 size;
  bool fits = true;
  std::string wrapped;  // the text with a line feed at every break; only when asked for
};

struct Room {
  float width = 1e6f, height = 1e6f;
  bool shrinks = false;  // smaller letters rather than what does not fit
  bool cuts = false;     // leaves out the lines and letters that do not fit
  bool wraps = true;
  bool isCentred = false;  // no last word stands alone
  bool wantsText = false;
};

TextLayout layOutText(const TextStyle& style, std::string_view text, const Room& room);

}  // namespace widget
