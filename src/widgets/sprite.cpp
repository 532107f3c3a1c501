#include "widgets/sprite.h"

#include "engine/assets.h"

namespace widget {

namespace {
const engine::ComponentClass<Sprite, Widget> registered{"Sprite"};
}

void Sprite::setAtlas(std::string_view atlas) {
  if (atlas == atlas_) return;
  atlas_ = atlas;
  looked_ = false;
  markChanged();
}

void Sprite::setName(std::string_view name) {
  if (name == name_) return;
  name_ = name;
  looked_ = false;
  markChanged();
}

void Sprite::set(std::string_view atlasAndName) {
  const size_t slash = atlasAndName.find('/');
  if (slash == atlasAndName.npos) return setName(atlasAndName);
  setAtlas(atlasAndName.substr(0, slash));
  setName(atlasAndName.substr(slash + 1, atlasAndName.find('/', slash + 1) - slash - 1));
}

engine::SpritePtr Sprite::picture() const {
  if (!looked_) {
    looked_ = true;
    picture_ = name_.empty() ? nullptr : engine::assets::sprite(atlas_, name_);
  }
  return picture_;
}

void Sprite::fields(engine::FieldVisitor& f) {
  Image::fields(f);
  f("atlas", atlas_);
  f("sprite", name_);
}

void Sprite::fieldsChanged() {
  looked_ = false;
  Image::fieldsChanged();
}

}  // namespace widget
