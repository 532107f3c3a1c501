// Letters of any language: their widths, and their pictures on shared pages. A named font is a list of faces;
// each letter is taken from the first one that has it.
#pragma once

#include <array>
#include <deque>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw.h"

namespace widget {

struct Face;

// How far the baseline stands above the lower edge of a line.
constexpr float baselineHeight = 0.16f;

// A base character with the marks that belong to it: the smallest thing that is drawn.
struct Letter {
  std::string text;
  char32_t first = 0;
  Face* face = nullptr;      // none for a letter with a sprite
  engine::SpritePtr sprite;  // of a bitmap font, or one of the game's own signs
  float scale = 1;           // of the sprite
  float advance = 0;         // as all measures here, in parts of the font size
  bool blank = false;        // draws nothing

  struct Picture {
    engine::TexturePtr page;
    engine::Rect uv;     // of the page, v downwards
    engine::Rect place;  // from the pen on the baseline, upwards
  };

 private:
  friend class Font;
  struct Drawn {
    int pixels, outline;
    Picture picture;
  };
  mutable std::vector<Drawn> drawn_;
};

class Font : public std::enable_shared_from_this<Font> {
 public:
  // The font with this path: that of its list in the built-in store ("font": one face a line, a file's name
  // and perhaps its number there) or of its atlas of letter sprites. An unknown one is the standard font.
  static Font& named(std::string_view path);
  static Font& allLetters();  // for texts in any language
  // Bitmap fonts may have signs of their own for a language, in an atlas like "digits_money_kr". Labels show
  // them with their next text. This also reads all fonts anew, in case the store has other files now.
  static void setLanguage(std::string_view language);

  const Letter& letter(std::string_view text);
  // What to add between two letters.
  float kerning(const Letter& left, const Letter& right);
  // The picture of a letter for a font size in pixels. If `outline` is not 0, the picture of an outline that
  // is so many pixels wide.
  const Letter::Picture& picture(const Letter& letter, int pixels, int outline = 0);

  // The number of bytes that the first letter of a text takes, marks included.
  static size_t letterLength(std::string_view text);

 private:
  static std::shared_ptr<Font> make(std::string_view path);
  bool findSprite(Letter& letter);  // false when the atlas has none for it
  void findFace(Letter& letter);
  static Letter::Picture draw(const Letter& letter, int pixels, int outline);
  static void forgetPage(const engine::TexturePtr& page);
  bool isFull() const;

  std::vector<std::shared_ptr<Face>> faces_;
  std::string atlas_;  // of a bitmap font
  std::string signs_;  // the atlas of the bitmap font's signs for the language, if there is one
  std::deque<Letter> letters_;
  std::array<const Letter*, 128> ascii_{};
  std::map<std::string_view, const Letter*> others_;
  std::map<uint64_t, float> kernings_;
};

char32_t codePoint(std::string_view text, size_t* length = nullptr);
constexpr bool isHangul(char32_t c) { return (c >= 0xAC00 && c < 0xD7B0) || (c >= 0x1100 && c < 0x1200); }

}  // namespace widget
