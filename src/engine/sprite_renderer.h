// A picture that stands in the world: board blocks, buildings, pieces, backgrounds.
#pragma once

#include "engine/draw.h"

namespace engine {

class SpriteRenderer : public Drawable {
 public:
  Color color;
  int depth = 0;  // over others at the same z
  bool flip = false;
  Blend blend = Blend::alpha;
  Look look;
  // Poses: pictures that clips choose from by number.
  std::vector<std::string> poses;
  int pose = 0;

  // "atlas/name", or the path of a picture of its own. Unknown ones draw nothing.
  void setPicture(std::string_view name);
  const std::string& picture() const { return picture_; }
  void setSprite(SpritePtr sprite);
  const SpritePtr& sprite() const { return sprite_; }
  Vec2 size() const;  // in units, before the object's scale

  DrawOrder order() const override;
  void draw(Canvas& canvas) override;
  void fields(FieldVisitor& f) override;
  void fieldsChanged() override;
  void copied(const Component& original) override;

 private:
  std::string picture_, shown_;
  SpritePtr sprite_;
};

}  // namespace engine
