// Shows a picture of an atlas by its name.
#pragma once

#include "widgets/image.h"

namespace widget {

class Sprite final : public Image {
 public:
  const std::string& atlas() const { return atlas_; }  // below "Atlas/"
  void setAtlas(std::string_view atlas);
  const std::string& name() const { return name_; }
  void setName(std::string_view name);  // an empty or unknown one draws nothing
  // "atlas/sprite" sets both, "sprite" the name alone.
  void set(std::string_view atlasAndName);
  bool valid() const { return picture() != nullptr; }

  engine::SpritePtr picture() const override;
  void fields(engine::FieldVisitor& f) override;
  void fieldsChanged() override;

 private:
  std::string atlas_, name_;
  mutable engine::SpritePtr picture_;
  mutable bool looked_ = false;
};

}  // namespace widget
