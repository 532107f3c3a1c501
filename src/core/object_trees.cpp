/*
 * Reads paths from an object and changes what lies below it: its mirroring, its layers, its
 * children. Both ways of removing children go through detachAndDestroy, which takes a child out of
 * the tree at once. Their loops rely on that, as they look at the tree anew each turn until
 * nothing is left.
 */
#include "core/object_trees.h"

#include "engine/log.h"
#include "engine/renderer.h"

namespace util {

using engine::Object;

namespace {

void detachAndDestroy(Object& child) {
  // Switching off can end the child, which this Ref then shows; the reference must not be used
  // after that.
  const engine::Ref<Object> leaving = child;
  child.setActive(false);  // otherwise it would be drawn and touched once more at the top of the scene
  if (!leaving) return;
  child.setParent(nullptr);
  child.destroy();
}

}  // namespace

std::string GetFullPath(const Object* obj) { return obj == nullptr ? "" : obj->path(); }
std::string GetRootedPath(const Object* obj) { return obj == nullptr ? "" : '/' + obj->path(); }

void FlipMesh(Object& model, bool flip, engine::Vec3 scale) {
  if (flip) scale.x = -scale.x;
  model.setScale(scale);
  // Switched-off renderers are included. A scale of (2, 3, 4) with flip gives each material -2.
  for (const auto& renderer : model.allInChildren<engine::Renderer>(true))
    renderer->material().set("_PivotFactor", scale.x);
}

void ChangeLayersRecursively(Object& top, std::string_view layerName) {
  const int layer = engine::layerByName(layerName);
  if (layer < 0) return engine::logError("there is no layer " + std::string(layerName));
  top.setLayer(layer, true);
}

void DestoryChildren(Object& parent, std::string_view path) {
  if (path.empty()) return;  // that is the parent itself
  while (const auto child = parent.find(path)) detachAndDestroy(*child);
}

void DestroyChildrenDetached(Object& parent) {
  while (parent.childCount() > 0) detachAndDestroy(parent.child(0));
}

engine::SpritePtr FindSpriteByName(std::span<const engine::SpritePtr> list, std::string_view name) {
  const auto found =
      std::ranges::find_if(list, [&](const auto& sprite) { return sprite && sprite->name == name; });
  return found == list.end() ? nullptr : *found;
}

std::string GetAnimationClip(int index, const engine::ClipPlayer& animation) {
  const auto states = animation.states();
  return index >= 0 && index < std::ssize(states) ? states[index]->name : "";
}

}  // namespace util
