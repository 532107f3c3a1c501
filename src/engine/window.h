// The window and its graphics card.
#pragma once

#include "engine/frame_list.h"

namespace engine {

class Window {
 public:
  Window(const std::string& title, int width, int height);  // throws when there is no display
  ~Window();

  // Hands new textures over to the card, a few with each call. True once the frame has all of its own, or has
  // waited long enough for them.
  bool prepare(const FrameList& frame);
  void show(const FrameList& frame);
  Picture capture(const FrameList& frame);
  void forgetTextures();  // the graphics card lost them
  // Screens are laid out for 20:9 at most; a wider window would cut off what stands above and below.
  static int widthUsed(int width, int height) { return std::min(width, height * 20 / 9); }
  Vec2 pixels() const;         // the size of what is drawn on
  float margin() const;        // pixels that stay black at the left, and as many at the right
  Vec2 pixelsPerUnit() const;  // for what the system reports in its own units

 private:
  void draw(const FrameList& frame);
  struct Parts;
  std::unique_ptr<Parts> parts_;
};

}  // namespace engine
