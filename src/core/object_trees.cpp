#include "core/object_trees.h"

#include "engine/renderer.h"

using engine::Object;

void util::FlipMesh(Object& model, bool flip, engine::Vec3 scale) {
  if (flip) scale.x = -scale.x;
  model.setScale(scale);
  for (const auto& renderer : model.allInChildren<engine::Renderer>(true))
    renderer->material().set("_PivotFactor", scale.x);
}

void util::DestroyChildrenDetached(Object& parent) {
  while (parent.childCount() > 0) {
    const engine::Ref<Object> leaving = parent.child(0);
    leaving->setActive(false);  // otherwise it would be drawn and touched once more at the top of the scene
    if (!leaving) continue;
    leaving->setParent(nullptr);
    leaving->destroy();
  }
}
