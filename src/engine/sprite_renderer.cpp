/*
 * Draws a sprite as one textured rectangle in the world and finds that sprite by name. Changes of
 * the picture's name or of the pose come together in `fieldsChanged`, which loads only when the
 * name differs from the one last loaded. A sprite can also be given directly, and then has no
 * name.
 */
#include "engine/sprite_renderer.h"

#include "engine/assets.h"
#include "engine/element.h"
#include "engine/picture_name.h"

namespace engine {

namespace {

const ComponentClass<SpriteRenderer> registered{"SpriteRenderer"};

const ElementKind picture{"picture", [](Element& e) {
                            e.rename("sprite", "picture");
                            e.suggest("depth", std::to_string(e.order));
                            e.need<SpriteRenderer>();
                          }};

SpritePtr load(std::string_view name) {
  if (name.empty()) return nullptr;
  const std::string_view atlas = atlasOf(name);
  // "board/tile" is sprite "tile" of atlas "board" if that atlas exists; otherwise the whole name
  // is the path of a picture.
  return atlas.empty() ? assets::sprite(name) : assets::sprite(atlas, name.substr(atlas.size() + 1));
}

}  // namespace

std::string_view atlasOf(std::string_view picture) {
  const size_t slash = picture.find('/');
  if (slash == picture.npos) return {};
  const std::string_view first = picture.substr(0, slash);
  // The result points into the argument and lives no longer than that text.
  return assets::exists("Atlas/" + std::string(first), "xml") ? first : std::string_view();
}

void SpriteRenderer::setPicture(std::string_view name) {
  picture_ = name;
  fieldsChanged();
}

void SpriteRenderer::setSprite(SpritePtr sprite) {
  sprite_ = std::move(sprite);
  // With both names empty, `fieldsChanged` sees no difference and leaves this sprite in place,
  // unless a pose names another.
  picture_ = shown_ = {};
}

Vec2 SpriteRenderer::size() const {
  if (!sprite_) return {};
  return Vec2{sprite_->area.width, sprite_->area.height} * (1 / sprite_->pixelsPerUnit);
}

void SpriteRenderer::draw(Canvas& canvas) {
  if (!sprite_ || color.a <= 0) return;
  const Appearance look = this->look(sprite_->texture);
  const Vec2 whole = size(), pivot = sprite_->pivot * whole;
  Rect uv = sprite_->uv();
  // Reading starts at the right edge and runs backwards. This comes before the fill, which then
  // only shortens the width: x 0.2 and width 0.4 become 0.6 and -0.4, and half filled -0.2.
  if (flip) uv = {uv.right(), uv.y, -uv.width, uv.height};
  uv.width *= look.fill;
  Shape shape;
  // The pivot is taken from the whole size, so a partly filled picture keeps its left edge and
  // loses its right side.
  shape.quad(object().toWorld(), {-pivot.x, -pivot.y, whole.x * look.fill, whole.y}, uv, color * look.tint);
  canvas.shape(look.paint, shape);
}

void SpriteRenderer::fields(FieldVisitor& f) {
  Renderer::fields(f);
  f("picture", picture_);
  f("color", color);
  f("alpha", color.a);
  f("flip", flip);
  f("poses", poses);
  f("pose", pose);
}

void SpriteRenderer::fieldsChanged() {
  // A pose outside the list, such as -1, leaves the picture as it is.
  if (pose >= 0 && static_cast<size_t>(pose) < poses.size()) picture_ = poses[pose];
  if (picture_ == shown_) return;
  // Noted before loading, so a name that yields nothing is not tried again at each change of
  // another field.
  shown_ = picture_;
  sprite_ = load(picture_);
}

// Takes the loaded sprite along with its name, as one given by `setSprite` has no name to load it
// by.
void SpriteRenderer::copied(const Component& original) {
  const auto& other = static_cast<const SpriteRenderer&>(original);
  sprite_ = other.sprite_;
  shown_ = other.shown_;
}

}  // namespace engine
