#include "engine/sprite_renderer.h"

#include "engine/assets.h"
#include "engine/element.h"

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
  const size_t slash = name.find('/');
  if (slash != name.npos && assets::exists("Atlas/" + std::string(name.substr(0, slash)), "xml"))
    return assets::sprite(name.substr(0, slash), name.substr(slash + 1));
  return assets::sprite(name);
}

}  // namespace

void SpriteRenderer::setPicture(std::string_view name) {
  picture_ = name;
  fieldsChanged();
}

void SpriteRenderer::setSprite(SpritePtr sprite) {
  sprite_ = std::move(sprite);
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
  if (flip) uv = {uv.right(), uv.y, -uv.width, uv.height};
  uv.width *= look.fill;
  Shape shape;
  shape.quad(object().toWorld(), {-pivot.x, -pivot.y, whole.x * look.fill, whole.y}, uv, color * look.tint);
  canvas.shape(look.paint, shape);
}

void SpriteRenderer::fields(FieldVisitor& f) {
  Renderer::fields(f);
  f("picture", picture_), f("color", color), f("alpha", color.a), f("flip", flip);
  f("poses", poses), f("pose", pose);
}

void SpriteRenderer::fieldsChanged() {
  if (pose >= 0 && static_cast<size_t>(pose) < poses.size()) picture_ = poses[pose];
  if (picture_ == shown_) return;
  shown_ = picture_;
  sprite_ = load(picture_);
}

void SpriteRenderer::copied(const Component& original) {
  const auto& other = static_cast<const SpriteRenderer&>(original);
  sprite_ = other.sprite_;
  shown_ = other.shown_;
}

}  // namespace engine
