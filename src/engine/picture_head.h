// What the first bytes of a picture file tell, so that a picture has its size before it is decoded.
#pragma once

#include <cstdint>
#include <span>

namespace engine {

struct PictureHead {
  enum class Kind { unknown, png, jpeg, webp } kind = Kind::unknown;
  int width = 0, height = 0;

  bool fits(int side) const { return width > 0 && height > 0 && width <= side && height <= side; }
};

// Unknown as well when the head is damaged or not whole.
PictureHead pictureHead(std::span<const uint8_t> file);

constexpr size_t pictureHeadSize = 30;  // of PNG and WebP; in a JPEG the size may stand far behind

}  // namespace engine
