#include "widgets/image.h"

namespace widget {

using engine::Rect;
using engine::Vec2;

void Image::setDrawType(DrawType type) {
  drawType_ = type;
  markChanged();
}
void Image::setFillAmount(float amount) {
  amount = engine::clamp01(amount);
  if (amount == fillAmount_) return;
  fillAmount_ = amount;
  markChanged();
}
void Image::setFillDirection(FillDirection direction, bool fromTheEnd) {
  fillDirection_ = direction;
  fillFromEnd_ = fromTheEnd;
  markChanged();
}
void Image::setInner(Vec2 center, Vec2 size) {
  innerCenter_ = center;
  innerSize_ = size;
  markChanged();
}

void Image::setShader(std::string_view name) {
  grey_ = name.find("GrayScale") != name.npos;
  masked_ = name.find("Masked") != name.npos;
  markChanged();
}
void Image::setGrey(bool on) {
  if (on == grey_) return;
  grey_ = on;
  markChanged();
}

void Image::useNativeSize() {
  if (const engine::SpritePtr shown = picture())
    setSize(static_cast<int>(std::lround(shown->area.width / shown->density())),
            static_cast<int>(std::lround(shown->area.height / shown->density())));
}

namespace {

// Cuts of widget and picture along one axis, and how one maps to the other.
struct Cuts {
  std::array<float, 4> place, uv;
};
void nineCells(Geometry& out, const engine::Paint& paint, engine::Color color, const Cuts& x, const Cuts& y) {
  for (int column = 0; column < 3; ++column)
    for (int row = 0; row < 3; ++row) {
      const Rect place{x.place[column], y.place[row], x.place[column + 1] - x.place[column],
                       y.place[row + 1] - y.place[row]};
      if (place.width <= 0 || place.height <= 0) continue;
      // Rows count upwards, v downwards.
      out.quad(paint, place,
               {x.uv[column], y.uv[row + 1], x.uv[column + 1] - x.uv[column], y.uv[row] - y.uv[row + 1]},
               color);
    }
}

// A border keeps its pixels unless the widget is too small for both sides.
std::array<float, 4> slicedCuts(float from, float length, float low, float high) {
  const float scale = low + high > length && low + high > 0 ? length / (low + high) : 1;
  return {from, from + low * scale, from + length - high * scale, from + length};
}

void tiles(Geometry& out, const engine::Paint& paint, engine::Color color, Rect place, Rect uv, Vec2 tile) {
  if (tile.x <= 0 || tile.y <= 0) return;
  constexpr float most = 4096;
  while (place.width / tile.x * (place.height / tile.y) > most) tile = tile * 2;
  tile = {std::max(tile.x, place.width / most), std::max(tile.y, place.height / most)};
  for (float y = place.y; y < place.top(); y += tile.y)
    for (float x = place.x; x < place.right(); x += tile.x) {
      const float across = std::min(place.right() - x, tile.x), up = std::min(place.top() - y, tile.y);
      const float partX = across / tile.x, partY = up / tile.y;
      out.quad(paint, {x, y, across, up},
               {uv.x, uv.y + uv.height * (1 - partY), uv.width * partX, uv.height * partY}, color);
    }
}

// A clockwise sweep about `hub`, which lies in or on the edge of the rectangle; degrees from straight up.
void sweep(Geometry& out, const engine::Paint& paint, engine::Color color, Rect place, Rect uv, Vec2 hub,
           float start, float span) {
  const auto corner = [&](Vec2 at) {
    return Corner{at,
                  {uv.x + uv.width * (at.x - place.x) / place.width,
                   uv.y + uv.height * (place.top() - at.y) / place.height},
                  color};
  };
  const auto edge = [&](float degrees) {  // where the ray leaves the rectangle
    const float angle = degrees * engine::radiansPerDegree;
    const Vec2 way{std::sin(angle), std::cos(angle)};
    float reach = 1e9f;
    if (way.x > 1e-6f) reach = std::min(reach, (place.right() - hub.x) / way.x);
    if (way.x < -1e-6f) reach = std::min(reach, (place.x - hub.x) / way.x);
    if (way.y > 1e-6f) reach = std::min(reach, (place.top() - hub.y) / way.y);
    if (way.y < -1e-6f) reach = std::min(reach, (place.y - hub.y) / way.y);
    return hub + way * std::max(reach, 0.f);
  };
  std::vector<float> stops{start, start + span};
  for (const Vec2 at : {Vec2{place.x, place.y}, Vec2{place.x, place.top()}, Vec2{place.right(), place.top()},
                        Vec2{place.right(), place.y}}) {
    const float degrees = std::atan2(at.x - hub.x, at.y - hub.y) / engine::radiansPerDegree;
    for (const float turned : {degrees - 360, degrees, degrees + 360, degrees + 720})
      if (turned > start && turned < start + span) stops.push_back(turned);
  }
  std::sort(stops.begin(), stops.end());
  for (size_t i = 0; i + 1 < stops.size(); ++i) {
    const Corner last = corner(edge(stops[i + 1]));
    out.quad(paint, {corner(hub), corner(edge(stops[i])), last, last});
  }
}

}  // namespace

void Image::fill(Geometry& out) {
  const engine::SpritePtr shown = picture();
  if (!shown || !shown->texture || width() == 0 || height() == 0) return;
  engine::Paint paint;
  paint.texture = shown->texture;
  paint.look.grey = grey_;
  if (masked_) paint.look.mask = mask_;
  const engine::Color color = this->color().withAlpha(1);
  const Rect place = rect();
  Rect uv = shown->uv();
  const bool mirrored = flip_ == Flip::horizontal || flip_ == Flip::both;
  const bool upsideDown = flip_ == Flip::vertical || flip_ == Flip::both;
  if (mirrored) uv = {uv.right(), uv.y, -uv.width, uv.height};
  if (upsideDown) uv = {uv.x, uv.top(), uv.width, -uv.height};

  const auto uvCuts = [](float from, float length, float pixels, float low,
                         float high) -> std::array<float, 4> {
    const float one = pixels > 0 ? length / pixels : 0;
    return {from, from + low * one, from + length - high * one, from + length};
  };
  engine::SpriteImage::Border border = shown->border;
  if (mirrored) std::swap(border.left, border.right);
  if (upsideDown) std::swap(border.bottom, border.top);
  const auto u = uvCuts(uv.x, uv.width, shown->area.width, border.left, border.right);
  const auto v = uvCuts(uv.top(), -uv.height, shown->area.height, border.bottom, border.top);
  const float density = shown->density();

  switch (drawType_) {
    case DrawType::sliced: {
      // Partly filled it gets shorter and keeps its ends.
      Rect part = place;
      if (fillDirection_ == FillDirection::horizontal) part.width *= fillAmount_;
      if (fillDirection_ == FillDirection::vertical) part.height *= fillAmount_;
      if (fillFromEnd_)
        part = {place.right() - part.width, place.top() - part.height, part.width, part.height};
      if (part.width <= 0 || part.height <= 0) return;
      return nineCells(out, paint, color,
                       {slicedCuts(part.x, part.width, border.left / density, border.right / density), u},
                       {slicedCuts(part.y, part.height, border.bottom / density, border.top / density), v});
    }
    case DrawType::innerSliced: {
      const auto cuts = [](float from, float length, float center, float size) -> std::array<float, 4> {
        const float low = std::clamp(center - size / 2, 0.f, length),
                    high = std::clamp(center + size / 2, low, length);
        return {from, from + low, from + high, from + length};
      };
      return nineCells(out, paint, color, {cuts(place.x, place.width, innerCenter_.x, innerSize_.x), u},
                       {cuts(place.y, place.height, innerCenter_.y, innerSize_.y), v});
    }
    case DrawType::tiled:
      return tiles(out, paint, color, place, uv, {shown->area.width / density, shown->area.height / density});
    case DrawType::filled:
      return fillPartly(out, paint, color, place, uv);
    default:
      return out.quad(paint, place, uv, color);
  }
}

// Draws as much of the picture as the fill amount tells, from one side or as a clockwise sweep.
void Image::fillPartly(Geometry& out, const engine::Paint& paint, engine::Color color, Rect place,
                       Rect uv) const {
  const float part = fillAmount_;
  if (part <= 0) return;
  if (part >= 1) return out.quad(paint, place, uv, color);
  const auto swept = [&](Vec2 hub, float start, float whole) {
    sweep(out, paint, color, place, uv, hub, fillFromEnd_ ? start + whole * (1 - part) : start, whole * part);
  };
  switch (fillDirection_) {
    case FillDirection::horizontal: {
      const float skipped = fillFromEnd_ ? 1 - part : 0;
      return out.quad(paint, {place.x + place.width * skipped, place.y, place.width * part, place.height},
                      {uv.x + uv.width * skipped, uv.y, uv.width * part, uv.height}, color);
    }
    case FillDirection::vertical: {
      const float skipped = fillFromEnd_ ? 1 - part : 0;
      return out.quad(paint, {place.x, place.y + place.height * skipped, place.width, place.height * part},
                      {uv.x, uv.y + uv.height * (1 - skipped - part), uv.width, uv.height * part}, color);
    }
    case FillDirection::radial90:
      return swept({place.x, place.y}, 0, 90);
    case FillDirection::radial180:
      return swept({place.center().x, place.y}, -90, 180);
    case FillDirection::radial360:
      return swept(place.center(), 0, 360);
  }
}

void Image::fields(engine::FieldVisitor& f) {
  Widget::fields(f);
  f("type", drawType_);
  f("fill", fillAmount_);
  f("fillDirection", fillDirection_);
  f("fillFromEnd", fillFromEnd_);
  f("flip", flip_);
  f("innerCenter", innerCenter_);
  f("innerSize", innerSize_);
  f("grey", grey_);
  f("masked", masked_);
  f.shared("mask", mask_);
}

}  // namespace widget
