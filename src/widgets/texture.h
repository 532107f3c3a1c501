// Shows one picture: a file of its own, a video's frame, what a camera drew or what the web sent.
#pragma once

#include "widgets/image.h"

namespace widget {

class Texture final : public Image {
 public:
  engine::TexturePtr texture() const { return texture_; }
  void setTexture(engine::TexturePtr texture);
  // Shows what the built-in store has under that path, and is switched off when there is nothing. `setTexture`
  // doesn't switch it on again.
  bool setPath(std::string_view path);
  const std::string& path() const { return path_; }
  // The part that is shown, from 0 to 1 upwards from the lower left corner.
  void setArea(engine::Rect area);
  void setBorder(engine::SpriteImage::Border border);  // in pixels, for the sliced ways of drawing

  engine::SpritePtr picture() const override;
  void fields(engine::FieldVisitor& f) override;
  void fieldsChanged() override;

 private:
  std::string path_, loaded_;
  engine::TexturePtr texture_;
  engine::Rect area_{0, 0, 1, 1};
  engine::SpriteImage::Border border_;
  mutable engine::SpritePtr picture_;
};

}  // namespace widget
