#include "widgets/texture.h"

#include "engine/assets.h"

namespace widget {

using engine::Rect;

namespace {
const engine::ComponentClass<Texture, Widget> registered{"Texture"};

// Pictures without a path go by a number, so that copies of an object show them as well.
std::map<std::string, std::weak_ptr<engine::Texture>, std::less<>>& numbered() {
  static std::map<std::string, std::weak_ptr<engine::Texture>, std::less<>> all;
  return all;
}
std::string numberOf(const engine::TexturePtr& texture) {
  static int last = 0;
  std::erase_if(numbered(), [](const auto& entry) { return entry.second.expired(); });
  for (const auto& [name, known] : numbered())
    if (known.lock() == texture) return name;
  const std::string name = "#" + std::to_string(++last);
  numbered()[name] = texture;
  return name;
}
engine::TexturePtr load(const std::string& path) {
  if (path.empty()) return nullptr;
  if (path.front() != '#') return engine::assets::texture(path);
  const auto known = numbered().find(path);
  return known == numbered().end() ? nullptr : known->second.lock();
}
}  // namespace

void Texture::setTexture(engine::TexturePtr texture) {
  if (texture == texture_) return;
  path_.clear(), loaded_.clear();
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
  if (path_.empty() && texture_ != nullptr) path_ = loaded_ = numberOf(texture_);
  f("texture", path_);
  f("borderLeft", border_.left), f("borderBottom", border_.bottom);
  f("borderRight", border_.right), f("borderTop", border_.top);
}

void Texture::fieldsChanged() {
  if (path_ != loaded_) texture_ = load(path_);
  loaded_ = path_;
  picture_.reset();
  Image::fieldsChanged();
}

}  // namespace widget
