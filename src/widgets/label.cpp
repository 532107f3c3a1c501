#include "widgets/label.h"

#include "widgets/root.h"
#include "widgets/text_layout.h"

namespace widget {

using engine::Color;
using engine::Rect;
using engine::Vec2;

namespace {
const engine::ComponentClass<Label, Widget> registered{"Label"};
}

Label::Label() = default;
Label::~Label() = default;

void Label::setText(std::string_view text) {
  if (text == text_) return;
  setTextSilently(text);
  textChanged(std::string(text_));
}

void Label::setTextSilently(std::string_view text) {
  constexpr size_t longest = 100'000;  // bytes; a server's text may have millions, and would hold the game up
  text = text.substr(0, longest);
  if (text == text_) return;
  text_ = text;
  needsSettling();
}

void Label::setStyle(TextStyle style) {
  if (style == style_) return;
  style_ = std::move(style);
  needsSettling();
}

void Label::setFont(std::string_view path) { change(&TextStyle::font, std::string(path)); }
void Label::setFontSize(int size) { change(&TextStyle::fontSize, size); }
void Label::setSpacing(Vec2 spacing) { change(&TextStyle::spacing, spacing); }
void Label::setAlignment(Alignment alignment) { change(&TextStyle::alignment, alignment); }
void Label::setOverflow(Overflow overflow) { change(&TextStyle::overflow, overflow); }
void Label::setMultiLine(bool on) {
  if (on != multiLine()) change(&TextStyle::maxLines, on ? 0 : 1);
}
void Label::setEffect(TextEffect effect, Color color, Vec2 distance) {
  change(&TextStyle::effect, effect);
  change(&TextStyle::effectColor, color);
  change(&TextStyle::effectDistance, distance);
}
void Label::setEffectColor(Color color) { change(&TextStyle::effectColor, color); }
void Label::setGradient(bool on) { change(&TextStyle::gradient, on); }
void Label::setUseArial(bool on) { change(&TextStyle::useArial, on); }

void Label::settle() {
  Room room;
  room.wraps = multiLine();
  if (style_.overflow != Overflow::resizeFreely) room.width = static_cast<float>(width());
  if (style_.overflow == Overflow::shrink || style_.overflow == Overflow::clamp)
    room.height = static_cast<float>(height());
  room.shrinks = style_.overflow == Overflow::shrink;
  room.cuts = style_.overflow == Overflow::clamp;
  room.isCentred = style_.alignment == Alignment::center ||
                   (style_.alignment == Alignment::automatic && pivotOffset(pivot()).x == 0.5f);
  layout_ = std::make_unique<TextLayout>(layOutText(style_, text_, room));
  const int tall = static_cast<int>(std::lround(std::max(layout_->size.y, layout_->lineHeight)));
  if (style_.overflow == Overflow::resizeFreely) takeSize(static_cast<int>(std::ceil(layout_->size.x)), tall);
  if (style_.overflow == Overflow::resizeHeight) takeSize(width(), tall);
}

int Label::finalFontSize() const {
  width();
  return layout_ == nullptr ? style_.fontSize : static_cast<int>(layout_->fontSize);
}

Label::Wrapped Label::wrap(std::string_view text, int height) const {
  Room room;
  room.width = static_cast<float>(width());
  room.height = static_cast<float>(height > 0 ? height : this->height());
  room.wantsText = true;
  TextLayout layout = layOutText(style_, text, room);
  return {std::move(layout.wrapped), layout.fits};
}

Vec2 Label::printedSize(std::string_view text) const {
  Room room;
  room.wraps = multiLine();
  if (style_.overflow != Overflow::resizeFreely) room.width = static_cast<float>(width());
  return layOutText(style_, text, room).size;
}

Vec2 Label::printedSize() const {
  width();
  return layout_ == nullptr ? Vec2() : layout_->size;
}

Vec2 Label::firstLine() const {
  const Rect own = rect();
  const float spare = own.height - (layout_->size.y - (layout_->lineHeight - layout_->fontSize));
  return {own.x, own.top() - spare * (1 - pivotOffset(pivot()).y)};
}

float Label::lineStart(int line) const {
  const float spare = width() - layout_->lineWidths[line];
  switch (style_.alignment) {
    case Alignment::left:
      return 0;
    case Alignment::center:
      return spare / 2;
    case Alignment::right:
      return spare;
    default:
      return spare * pivotOffset(pivot()).x;
  }
}

Vec2 Label::endOfText() const {
  width();
  if (layout_ == nullptr || layout_->letters.empty()) return {rect().x, rect().y};
  const PlacedLetter& last = layout_->letters.back();
  const Vec2 start = firstLine();
  return {start.x + lineStart(last.line) + last.x + last.letter->advance * layout_->fontSize,
          start.y - last.line * layout_->lineHeight - layout_->fontSize};
}

size_t Label::letterCount() const {
  width();
  return layout_ == nullptr ? 0 : layout_->letters.size();
}

void Label::reveal(float letters, float fading) {
  revealed_ = std::max(letters, 0.f);
  fading_ = fading;
  markChanged();
}

void Label::revealAll() {
  if (revealed_ < 0) return;
  revealed_ = -1;
  markChanged();
}

void Label::useNativeSize() {
  const Vec2 size = printedSize();
  setSize(static_cast<int>(std::ceil(size.x)), static_cast<int>(std::ceil(size.y)));
}

void Label::fill(Geometry& out) {
  if (layout_ == nullptr || layout_->letters.empty()) return;
  Font& font = *layout_->font;
  const float size = layout_->fontSize, perUnit = Root::pixelsPerUnit();
  const int pixels = static_cast<int>(std::lround(size * perUnit));
  const Vec2 start = firstLine();
  const Color own = color().withAlpha(1);

  const auto draw = [&](int outline, Vec2 shift, const Color* flat) {
    for (size_t i = 0; i < layout_->letters.size(); ++i) {
      const PlacedLetter& placed = layout_->letters[i];
      float seen = 1;
      if (revealed_ >= 0) seen = engine::clamp01((revealed_ - i) / std::max(fading_, 1.f));
      if (placed.letter->blank || seen <= 0 || (outline > 0 && placed.letter->sprite)) continue;
      const Letter::Picture& picture = font.picture(*placed.letter, pixels, outline);
      if (picture.page == nullptr) continue;
      const Vec2 pen = start + shift +
                       Vec2(lineStart(placed.line) + placed.x,
                            -placed.line * layout_->lineHeight - size * (1 - baselineHeight));
      Color color = placed.color < 0 ? own : layout_->colors[placed.color];
      if (flat != nullptr) color = flat->withAlpha(flat->a * color.a);
      color.a *= seen;
      const Rect place{pen.x + picture.place.x * size, pen.y + picture.place.y * size,
                       picture.place.width * size, picture.place.height * size};
      engine::Paint paint;
      paint.texture = picture.page;
      out.quad(paint, place, picture.uv, color);
      if (!style_.gradient || flat != nullptr) continue;
      const size_t first = out.corners.size() - 4;
      for (size_t corner = 0; corner < 4; ++corner) {
        const float up = (out.corners[first + corner].place.y - pen.y) / size + baselineHeight;
        Color& shaded = out.corners[first + corner].color;
        shaded = shaded * lerp(style_.gradientBottom, style_.gradientTop, engine::clamp01(up));
      }
    }
  };
  const Vec2 distance = style_.effectDistance;
  // Small letters drown in a bright picture when they are darker on one side only. They get an outline.
  constexpr float smallSize = 26, smallOutline = 2;
  if (style_.effect == TextEffect::shadow && size >= smallSize) {
    draw(0, {distance.x, -distance.y}, &style_.effectColor);
  } else if (style_.effect != TextEffect::none) {
    const float width = style_.effect == TextEffect::outline ? distance.x : smallOutline;
    draw(std::max(static_cast<int>(std::lround(width * perUnit)), 1), {}, &style_.effectColor);
  }
  draw(0, {}, nullptr);
  out.pixels = perUnit;
}

void Label::fields(engine::FieldVisitor& f) {
  Widget::fields(f);
  f("text", text_);
  f("font", style_.font);
  f("fontSize", style_.fontSize);
  f("spacing", style_.spacing);
  f("align", style_.alignment);
  f("overflow", style_.overflow);
  f("maxLines", style_.maxLines);
  f("markup", style_.markup);
  f("useArial", style_.useArial);
  f("effect", style_.effect);
  f("effectColor", style_.effectColor);
  f("effectDistance", style_.effectDistance);
  f("gradient", style_.gradient);
  f("gradientTop", style_.gradientTop);
  f("gradientBottom", style_.gradientBottom);
}

}  // namespace widget
