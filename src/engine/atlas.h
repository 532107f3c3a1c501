// A sheet with many sprites: "Atlas/<name>.webp" and beside it "<name>.xml", which says where each lies.
// Beside a single picture the same list gives its border, pivot and scale.
//
//   <atlas>
//     <sprite name="btn_close" area="2,2,64,64" border="0,0,0,0" pivot="0.5,0.5" pixelsPerUnit="100"/>
//   </atlas>
#pragma once

#include <map>
#include <string>

#include "engine/draw.h"

namespace engine {

class Atlas {
 public:
  std::map<std::string, SpriteImage, std::less<>> sprites;

  std::string write() const;
  static Atlas read(std::string_view text, const TexturePtr& texture);  // throws a TextError
};

}  // namespace engine
