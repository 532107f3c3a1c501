/*
 * Paints a card that shows a name, using only built-in dots, so it needs neither a font nor a
 * file. `standInPicture` makes the empty card first, then breaks the name into lines of equal
 * length and sets each sign as coloured pixels over it. What does not fit in the height is left
 * out.
 */
#include "engine/stand_in.h"

#include <cctype>

namespace engine {

namespace {

constexpr int letterWidth = 5, letterHeight = 7;

// Capital letters, digits and a few signs, seven rows of five dots each.
constexpr std::string_view letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_-./";
// One entry for each sign of `letters`, in the same order, since the place found there is the
// index here.
constexpr uint8_t dots[][letterHeight] = {
    {14, 17, 17, 31, 17, 17, 17}, {30, 17, 17, 30, 17, 17, 30}, {14, 17, 16, 16, 16, 17, 14},
    {30, 17, 17, 17, 17, 17, 30}, {31, 16, 16, 30, 16, 16, 31}, {31, 16, 16, 30, 16, 16, 16},
    {14, 17, 16, 23, 17, 17, 15}, {17, 17, 17, 31, 17, 17, 17}, {14, 4, 4, 4, 4, 4, 14},
    {7, 2, 2, 2, 2, 18, 12},      {17, 18, 20, 24, 20, 18, 17}, {16, 16, 16, 16, 16, 16, 31},
    {17, 27, 21, 21, 17, 17, 17}, {17, 25, 21, 19, 17, 17, 17}, {14, 17, 17, 17, 17, 17, 14},
    {30, 17, 17, 30, 16, 16, 16}, {14, 17, 17, 17, 21, 18, 13}, {30, 17, 17, 30, 20, 18, 17},
    {15, 16, 16, 14, 1, 1, 30},   {31, 4, 4, 4, 4, 4, 4},       {17, 17, 17, 17, 17, 17, 14},
    {17, 17, 17, 17, 17, 10, 4},  {17, 17, 17, 21, 21, 27, 17}, {17, 17, 10, 4, 10, 17, 17},
    {17, 17, 10, 4, 4, 4, 4},     {31, 1, 2, 4, 8, 16, 31},     {14, 17, 19, 21, 25, 17, 14},
    {4, 12, 4, 4, 4, 4, 14},      {14, 17, 1, 6, 8, 16, 31},    {14, 17, 1, 6, 1, 17, 14},
    {2, 6, 10, 18, 31, 2, 2},     {31, 16, 30, 1, 1, 17, 14},   {6, 8, 16, 30, 17, 17, 14},
    {31, 1, 2, 4, 8, 8, 8},       {14, 17, 17, 14, 17, 17, 14}, {14, 17, 17, 15, 1, 2, 12},
    {0, 0, 0, 0, 0, 0, 31},       {0, 0, 0, 14, 0, 0, 0},       {0, 0, 0, 0, 0, 12, 12},
    {1, 1, 2, 4, 8, 16, 16}};

// Red lies in the lowest byte and alpha, always full, in the highest: `pixel(1, 2, 3)` is
// 0xff030201.
constexpr uint32_t pixel(int r, int g, int b) { return r | g << 8 | b << 16 | 0xff000000u; }
constexpr uint32_t edge = pixel(0x8f, 0xa3, 0xbf), fill = pixel(0xe3, 0xea, 0xf4),
                   ink = pixel(0x4a, 0x5a, 0x78);

// A card with round corners and an edge.
Picture emptyCard(int width, int height) {
  Picture picture{width, height, std::vector<uint32_t>(size_t(width) * height, 0)};
  // At most 12, and never more than half the shorter side, so that opposite corners do not
  // overlap.
  const int radius = std::min({width, height, 24}) / 2;
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      // Distance to the centre of the nearest corner's circle, 0 between the corners. With width
      // 160 and radius 12, x = 0 and x = 159 give 12, and 12 to 147 give 0. The pixel at the very
      // corner is about 17 away, beyond the radius, and stays transparent.
      const int dx = std::max({radius - x, x - (width - 1 - radius), 0});
      const int dy = std::max({radius - y, y - (height - 1 - radius), 0});
      const float out = std::hypot(float(dx), float(dy));
      if (out <= radius) picture.pixels[size_t(y) * width + x] = out > radius - 2 ? edge : fill;
    }
  for (int x = radius; x < width - radius; ++x)
    for (const int y : {0, 1, height - 2, height - 1}) picture.pixels[size_t(y) * width + x] = edge;
  for (int y = radius; y < height - radius; ++y)
    for (const int x : {0, 1, width - 2, width - 1}) picture.pixels[size_t(y) * width + x] = edge;
  return picture;
}

// Signs without dots of their own stay blank.
void write(Picture& picture, char sign, int left, int top) {
  // Small letters use the dots of the capitals. The cast to an unsigned type is needed because
  // `toupper` is undefined for negative values, which bytes beyond ASCII can have as `char`.
  const size_t letter = letters.find(static_cast<char>(std::toupper(static_cast<uint8_t>(sign))));
  if (letter == letters.npos) return;
  // The highest of a row's five bits is the leftmost dot: the first dot is shifted down by 4, the
  // last by 0.
  for (int row = 0; row < letterHeight; ++row)
    for (int dot = 0; dot < letterWidth; ++dot)
      if (dots[letter][row] >> (letterWidth - 1 - dot) & 1)
        picture.pixels[size_t(top + row) * picture.width + left + dot] = ink;
}

}  // namespace

Picture standInPicture(std::string_view name, int width, int height) {
  Picture picture = emptyCard(width, height);
  const int perLine = std::max(1, (width - 12) / (letterWidth + 1)), step = letterHeight + 3;
  // Rounded up: 30 signs need (30 + 23) / 24 = 2 lines. A height of 100 allows 9, and an empty
  // name gives none.
  const int lines = std::min<int>((name.size() + perLine - 1) / perLine, (height - 8) / step);
  for (int line = 0; line < lines; ++line) {
    const std::string_view text = name.substr(line * perLine, perLine);
    // Each line is centred by itself: 10 signs start at (160 - 60) / 2 = 50.
    int left = (width - static_cast<int>(text.size()) * (letterWidth + 1)) / 2;
    // The lines are centred as a block: two of them on a height of 100 start at 40 and 50.
    const int top = (height - lines * step) / 2 + line * step;
    for (const char sign : text) {
      write(picture, sign, left, top);
      left += letterWidth + 1;
    }
  }
  return picture;
}

}  // namespace engine
