// A picture that stands in the world: board blocks, buildings, pieces, backgrounds.
#pragma once

#include "engine/renderer.h"

namespace engine {

class SpriteRenderer : public Renderer {
 public:
  Color color;
  bool flip = false;  // left and right
  // Pictures that clips choose from by number. The chosen one takes the place of any other picture.
  std::vector<std::string> poses;
  int pose = 0;

  // "atlas/name", or the path of a picture of its own. Unknown ones draw nothing.
  void setPicture(std::string_view name);
  const std::string& picture() const { return picture_; }
  void setSprite(SpritePtr sprite);
  const SpritePtr& sprite() const { return sprite_; }
  Vec2 size() const;  // in units, before the object's scale

  void draw(Canvas& canvas) override;
  void fields(FieldVisitor& f) override;
  void fieldsChanged() override;
  void copied(const Component& original) override;

 private:
  std::string picture_, shown_;
  SpritePtr sprite_;
};

}  // namespace engine
