// Text in every language that the fonts know, with colour codes, wrapped and fitted to the widget.
#pragma once

#include "widgets/widget.h"

namespace widget {

// What happens to a text that is larger than the label.
enum class Overflow {
  shrink,        // the letters get smaller
  clamp,         // what does not fit is left out
  resizeFreely,  // the widget takes the text's size
  resizeHeight   // the widget keeps its width and grows downwards
};
constexpr const char* valueNames(Overflow) { return "shrink clamp resizeFreely resizeHeight"; }
enum class Alignment { automatic, left, center, right };  // automatic: as the pivot
constexpr const char* valueNames(Alignment) { return "automatic left center right"; }
enum class TextEffect { none, shadow, outline };
constexpr const char* valueNames(TextEffect) { return "none shadow outline"; }

// Everything about a label but its text, place and size.
struct TextStyle {
  std::string font;  // empty: the standard font; else a list of faces or an atlas (Font::named)
  int fontSize = 24;
  engine::Vec2 spacing;  // between letters; between lines (line height = font size + this)
  Alignment alignment = Alignment::automatic;
  Overflow overflow = Overflow::shrink;
  int maxLines = 0;    // 0: as many as fit
  bool markup = true;  // [RRGGBB], [RRGGBBAA] and [-]
  bool useArial = false;
  TextEffect effect = TextEffect::none;
  engine::Color effectColor{0, 0, 0, 1};
  engine::Vec2 effectDistance{1, 1};
  bool gradient = false;
  engine::Color gradientTop, gradientBottom{0.7f, 0.7f, 0.7f, 1};
  friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

class Label final : public Widget {
 public:
  Label();
  ~Label() override;

  const std::string& text() const { return text_; }
  void setText(std::string_view text);
  void setTextSilently(std::string_view text);  // without telling `textChanged`
  Handlers<const std::string&> textChanged;     // the new text, only when it differs

  // --- style; a whole one copies every setting from another label
  const TextStyle& style() const { return style_; }
  void setStyle(TextStyle style);
  const std::string& font() const { return style_.font; }
  void setFont(std::string_view path);
  int fontSize() const { return style_.fontSize; }
  void setFontSize(int size);
  int finalFontSize() const;  // after shrinking
  void setSpacing(engine::Vec2 spacing);
  void setAlignment(Alignment alignment);
  Overflow overflow() const { return style_.overflow; }
  void setOverflow(Overflow overflow);
  bool multiLine() const { return style_.maxLines != 1; }
  void setMultiLine(bool on);
  void setEffect(TextEffect effect, engine::Color color = {0, 0, 0, 1}, engine::Vec2 distance = {1, 1});
  void setEffectColor(engine::Color color);
  void setGradient(bool on);
  // The font that has every letter, at once: for names that other players chose.
  bool useArial() const { return style_.useArial; }
  void setUseArial(bool on);

  // --- measuring with this label's settings, without drawing
  struct Wrapped {
    std::string text;  // with a line feed at every break
    bool fits = true;
  };
  // Within the label's width; and within its height unless another one is given.
  Wrapped wrap(std::string_view text, int height = 0) const;
  engine::Vec2 printedSize(std::string_view text) const;  // on as many lines as it takes
  engine::Vec2 printedSize() const;                       // of its own text as it is laid out
  engine::Vec2 endOfText() const;  // right end of the last letter, on its line's bottom, own space
  size_t letterCount() const;      // as laid out: with blanks, without codes

  // Draws only the first letters, the last ones of them partly faded: for the typewriter.
  void reveal(float letters, float fading = 0);
  void revealAll();

  void useNativeSize() override;
  void fields(engine::FieldVisitor& f) override;

 protected:
  void fill(Geometry& out) override;
  void settle() override;

 private:
  template <class T>
  void change(T TextStyle::* member, const std::type_identity_t<T>& value) {
    if (style_.*member == value) return;
    style_.*member = value;
    needsSettling();
  }
  engine::Vec2 firstLine() const;  // left of the widget, top of the text
  float lineStart(int line) const;

  std::string text_;
  TextStyle style_;
  std::unique_ptr<struct TextLayout> layout_;
  float revealed_ = -1, fading_ = 0;
};

// The text without any code that labels understand.
std::string stripMarkup(std::string_view text);

}  // namespace widget
