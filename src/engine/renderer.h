// What things of the scene that show a material have in common.
#pragma once

#include "engine/material.h"

namespace engine {

class Renderer : public Drawable {
 public:
  // The material that others may share: a change shows on all of them.
  const MaterialPtr& sharedMaterial() const { return material_; }
  void setSharedMaterial(MaterialPtr material);
  // A copy for this renderer alone, from the first call on. Copies of the renderer share it until they ask
  // for their own.
  Material& material();
  // Values for this renderer alone, over those of its material.
  Properties overrides;

  int depth = 0;  // among things of the same queue and z

  DrawOrder order() const override;
  void fields(FieldVisitor& f) override;

 protected:
  // `otherwise` is used when the material has no texture.
  Appearance look(const TexturePtr& otherwise = nullptr) const;

 private:
  MaterialPtr material_;
  bool isOwnMaterial_ = false;  // `material` has made it
};

}  // namespace engine
