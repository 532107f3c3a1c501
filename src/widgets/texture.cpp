#include "widgets/texture.h"

#include "engine/assets.h"

namespace widget {

using engine::Rect;

namespace {
const engine::ComponentClass<Texture, Widget> registered{"Texture"};
}  // namespace

void Texture::setTexture(engine::TexturePtr texture) {
  if (texture == texture_) return;
  path_.clear();
  loaded_.clear();
  texture_ = std::move(texture);
  picture_.reset();
  markChanged();
}

bool Texture::setPath(std::string_view path) {
  setTexture(engine::assets::texture(path));
  path_ = loaded_ = path;
  setEnabled(texture_ != nullptr);
  return texture_ != nullptr;
}

void Texture::setArea(Rect area) {
  area_ = area;
  picture_.reset();
  markChanged();
}

void Texture::setBorder(engine::SpriteImage::Border border) {
  border_ = border;
  picture_.reset();
  markChanged();
}

engine::SpritePtr Texture::picture() const {
  if (texture_ == nullptr) return nullptr;
  const float width = static_cast<float>(texture_->width()), height = static_cast<float>(texture_->height());
  const Rect pixels{area_.x * width, (1 - area_.top()) * height, area_.width * width, area_.height * height};
  if (picture_ == nullptr || picture_->area != pixels) {
    auto made = std::make_shared<engine::SpriteImage>();
    made->texture = texture_;
    made->area = pixels;
    made->border = border_;
    picture_ = std::move(made);
  }
  return picture_;
}

void Texture::fields(engine::FieldVisitor& f) {
  Image::fields(f);
  f("texture", path_);
  f.shared("picture", texture_);
  f("borderLeft", border_.left);
  f("borderBottom", border_.bottom);
  f("borderRight", border_.right);
  f("borderTop", border_.top);
}

void Texture::fieldsChanged() {
  if (path_ != loaded_ && !path_.empty()) texture_ = engine::assets::texture(path_);
  loaded_ = path_;
  picture_.reset();
  Image::fieldsChanged();
}

}  // namespace widget
