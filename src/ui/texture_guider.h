// Pictures that a template offers to code, by name:
//
//   <component class="TextureGuider"><picture name="win" texture="Sprite/x/win"/></component>
#pragma once

#include <string>
#include <vector>

#include "engine/component.h"

class TextureGuider : public engine::Component {
 public:
  struct AidTextureGuider {
    std::string name, texture;
    void fields(engine::FieldVisitor& f) {
      f("name", name);
      f("texture", texture);
    }
  };

  std::string GetTexture(std::string_view name) const;  // empty when the template has none of that name
  void fields(engine::FieldVisitor& f) override { f("picture", arrTexture); }

  std::vector<AidTextureGuider> arrTexture;
};
