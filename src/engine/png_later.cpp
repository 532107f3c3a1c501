#include "engine/png_later.h"

#include "engine/texture_parts.h"

std::future<std::vector<uint8_t>> engine::encodePngLater(Picture picture) {
  return std::async(decodesAhead ? std::launch::async : std::launch::deferred,
                    [picture = std::move(picture)] { return picture.encodePng(); });
}
