#include "widgets/text_layout.h"

#include "engine/markup.h"

namespace widget {

using engine::Color;

namespace {

struct Item {
  const Letter* letter;
  size_t offset;  // in the source
  int color;
  bool feed;
  bool breakable;  // a line may begin here
  float advance, kerning;
};

struct Line {
  size_t first, end;  // of the items
  float width;        // in parts of the font size
  bool soft;          // broken where the text has no line feed
};

bool isWide(char32_t c) { return c >= 0x1100 && (c < 0x1200 || c >= 0x2E80) && c != 0xFFFD; }
bool neverFirst(char32_t c) {
  static constexpr std::u32string_view all =
      U",.!?:;)]}%'\"、。，．・：；！？）」』】〉》〕］｝ーぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮ々…‥”’％";
  return all.find(c) != all.npos;
}
bool neverLast(char32_t c) {
  static constexpr std::u32string_view all = U"([{（「『【〈《〔［｛“‘￥＄";
  return all.find(c) != all.npos;
}
bool breaksBetween(const Letter& left, const Letter& right) {
  const char32_t a = left.first, b = right.first;
  if (left.blank) return a != 0xA0 && a != 0x202F && a != 0x2060;
  if (right.blank || neverFirst(b) || neverLast(a)) return false;
  if (isWide(a) || isWide(b)) return true;
  // Thai has no blanks between words; a syllable that begins with its vowel is a good place.
  return a >= 0x0E00 && a < 0x0E80 && b >= 0x0E40 && b <= 0x0E44;
}

bool isHangulItem(const Item& item) { return isHangul(item.letter->first); }

std::vector<Item> readItems(Font& font, const TextStyle& style, std::string_view text,
                            std::vector<Color>& colors) {
  std::vector<Item> items;
  items.reserve(text.size());
  std::vector<int> nested;
  for (size_t at = 0; at < text.size();) {
    if (style.markup && text[at] == '[') {
      Color color;
      bool back = false;
      if (const size_t length = engine::colorCode(text.substr(at), color, back)) {
        if (!back) {
          nested.push_back(static_cast<int>(colors.size()));
          colors.push_back(color);
        } else if (!nested.empty()) {
          nested.pop_back();
        }
        at += length;
        continue;
      }
    }
    if (text[at] == '\r') {
      ++at;
      continue;
    }
    const bool feed = text[at] == '\n';
    const size_t length = feed ? 1 : Font::letterLength(text.substr(at));
    const Letter& letter = font.letter(feed ? " " : text.substr(at, length));
    Item item{&letter,        at, nested.empty() ? -1 : nested.back(), feed && style.maxLines != 1, false,
              letter.advance, 0};
    if (!items.empty() && !items.back().feed) {
      item.breakable = breaksBetween(*items.back().letter, letter);
      item.kerning = font.kerning(*items.back().letter, letter);
    }
    items.push_back(item);
    at += length;
  }
  return items;
}

// Widths and spacing in parts of the font size. Answers whether no word had to be cut.
bool breakLines(const std::vector<Item>& items, float width, float spacing, bool wraps, bool wholeKorean,
                std::vector<Line>& lines) {
  lines.clear();
  bool whole = true;
  size_t first = 0, lastBreak = 0, lastWord = 0;
  float wordX = 0;  // where the last word began
  const auto measure = [&](size_t from, size_t to, bool soft) {
    while (soft && to > from && items[to - 1].letter->blank) --to;
    float sum = 0;
    for (size_t i = from; i < to; ++i) sum += items[i].advance + (i == from ? 0 : items[i].kerning + spacing);
    return sum;
  };
  const auto end = [&](size_t to, size_t next, bool soft) {
    lines.push_back({first, to, measure(first, to, soft), soft});
    first = lastBreak = next;
  };
  float x = 0;
  for (size_t i = 0; i < items.size(); ++i) {
    const Item& item = items[i];
    if (item.feed) {
      end(i, i + 1, false);
      x = 0;
      continue;
    }
    if (item.breakable) {
      lastBreak = i;
      if (items[i - 1].letter->blank) {
        lastWord = i;
        wordX = x;
      }
    }
    x += item.advance + (i == first ? 0 : item.kerning + spacing);
    if (!wraps || x <= width + 0.001f || item.letter->blank || i == first) continue;
    if (lastBreak <= first) {
      whole = false;
      lastBreak = i;
    }
    // Korean words stay whole, at least where that leaves little room empty.
    if (lastWord > first && (wholeKorean || wordX > width * 0.75f) &&
        isHangul(items[lastBreak].letter->first))
      lastBreak = lastWord;
    const size_t next = lastBreak;
    end(next, next, true);
    x = measure(first, i + 1, false);
  }
  end(items.size(), items.size(), false);
  return whole;
}

// Korean may break anywhere, but reads best in whole words.
size_t cutKoreanWords(const std::vector<Item>& items, const std::vector<Line>& lines) {
  return std::ranges::count_if(lines, [&](const Line& line) {
    return line.soft && isHangulItem(items[line.end]) && !items[line.end - 1].letter->blank;
  });
}

// A last word that stands alone gets company from the lines before it.
void evenOut(const std::vector<Item>& items, float spacing, std::vector<Line>& lines) {
  float longest = std::ranges::max(lines, {}, &Line::width).width, shortest = longest / 2;
  if (lines.size() < 2 || !lines[lines.size() - 2].soft || lines.back().width >= shortest) return;
  const size_t cutWords = cutKoreanWords(items, lines);
  std::vector<Line> tried;
  for (int halvings = 6; halvings > 0; --halvings) {
    const float width = (shortest + longest) / 2;
    const bool isAsGood = breakLines(items, width, spacing, true, true, tried) &&
                          tried.size() == lines.size() && cutKoreanWords(items, tried) <= cutWords &&
                          std::ranges::max(tried, {}, &Line::width).width <= longest;
    (isAsGood ? longest : shortest) = width;
    if (isAsGood) lines = tried;
  }
}

// The text with a line feed at every break.
std::string wrappedText(std::string_view text, const std::vector<Item>& items,
                        const std::vector<Line>& lines) {
  std::string wrapped;
  size_t from = 0;
  for (size_t row = 0; row < lines.size(); ++row) {
    // Nothing stands in the line behind a feed at the text's end.
    const size_t first = row + 1 < lines.size() ? lines[row + 1].first : items.size();
    const size_t next = first < items.size() ? items[first].offset : text.size();
    std::string_view part = text.substr(from, next - from);
    if (lines[row].soft)
      while (part.ends_with(' ')) part.remove_suffix(1);
    wrapped += part;
    if (lines[row].soft) wrapped += '\n';
    from = next;
  }
  return wrapped;
}

// The letters of the lines, at the layout's font size. A line that is cut becomes narrower.
void placeLetters(TextLayout& layout, const std::vector<Item>& items, std::vector<Line>& lines,
                  const Room& room, float spacing) {
  const float size = layout.fontSize;
  layout.letters.reserve(items.size());
  for (size_t row = 0; row < lines.size(); ++row) {
    Line& line = lines[row];
    float x = 0;
    for (size_t i = line.first; i < line.end; ++i) {
      const Item& item = items[i];
      if (i != line.first) x += item.kerning * size + spacing;
      if (room.cuts && x + item.advance * size > room.width + 0.5f) {
        line.width = x / size;
        break;
      }
      layout.letters.push_back({item.letter, x, static_cast<int>(row), item.color});
      x += item.advance * size;
    }
    layout.lineWidths.push_back(line.width * size);
    layout.size.x = std::max(layout.size.x, line.width * size);
  }
}

}  // namespace

std::string stripMarkup(std::string_view text) {
  std::string plain;
  plain.reserve(text.size());
  for (size_t at = 0; at < text.size();) {
    Color color;
    bool back = false;
    const size_t length = text[at] == '[' ? engine::colorCode(text.substr(at), color, back) : 0;
    if (length == 0) plain += text[at];
    at += std::max<size_t>(length, 1);
  }
  return plain;
}

TextLayout layOutText(const TextStyle& style, std::string_view text, const Room& room) {
  TextLayout layout;
  layout.font = (style.useArial ? Font::allLetters() : Font::named(style.font)).shared_from_this();
  const std::vector<Item> items = readItems(*layout.font, style, text, layout.colors);
  constexpr int largest = 1000;
  const int wanted = std::clamp(style.fontSize, 1, largest);
  std::vector<Line> lines;
  float size = 0, lineHeight = 0;
  const size_t most = style.maxLines > 0 ? style.maxLines : SIZE_MAX;

  const auto attempt = [&](int tried, bool cutsWords, bool wholeKorean = false) {
    size = static_cast<float>(tried);
    const float scale = size / wanted;
    lineHeight = size + style.spacing.y * scale;
    const bool whole = breakLines(items, room.width / size, style.spacing.x * scale / size, room.wraps,
                                  wholeKorean, lines) &&
                       (!wholeKorean || cutKoreanWords(items, lines) == 0);
    float widest = 0;
    for (const Line& line : lines) widest = std::max(widest, line.width);
    return (whole || cutsWords) && lines.size() <= most && widest * size <= room.width + 0.5f &&
           lines.size() * lineHeight - style.spacing.y * scale <= room.height + 0.5f;
  };
  layout.fits = attempt(wanted, !room.shrinks, true);
  // Slightly smaller letters rather than a Korean word in two.
  if (room.shrinks && room.wraps && std::ranges::any_of(items, isHangulItem))
    for (int tried = wanted - 1; !layout.fits && tried >= wanted * 0.8f; --tried)
      layout.fits = attempt(tried, false, true);
  if (!layout.fits) layout.fits = attempt(wanted, !room.shrinks);
  if (!layout.fits && room.shrinks) {
    // A word is cut only where that keeps the letters readable.
    for (int tried = wanted - 1; !layout.fits && tried >= wanted * 0.6f; --tried)
      layout.fits = attempt(tried, false);
    for (int tried = wanted; !layout.fits && tried >= 1; --tried) layout.fits = attempt(tried, true);
  }

  if (room.isCentred && room.wraps && layout.fits) evenOut(items, style.spacing.x / wanted, lines);

  if (room.cuts && !layout.fits) {
    const float rows = (room.height + 0.5f + style.spacing.y) / std::max(lineHeight, 1.f);
    lines.resize(std::min({lines.size(), most, std::max<size_t>(static_cast<size_t>(rows), 1)}));
  }
  // Lines stand less close where there is room for it.
  constexpr float airy = 0.2f;
  if (lines.size() > 1 && style.spacing.y == 0) {
    const float spare = (room.height - lines.size() * lineHeight) / (lines.size() - 1);
    lineHeight += std::clamp(spare, 0.f, size * airy);
  }
  layout.fontSize = size;
  layout.lineHeight = lineHeight;
  placeLetters(layout, items, lines, room, style.spacing.x * size / wanted);
  if (!items.empty()) layout.size.y = lines.size() * lineHeight;
  if (room.wantsText) layout.wrapped = wrappedText(text, items, lines);
  return layout;
}

}  // namespace widget
