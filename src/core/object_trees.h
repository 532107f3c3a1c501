// Small operations on an object and everything below it.
#pragma once

#include "engine/clip.h"
#include "engine/draw.h"
#include "engine/object.h"

namespace util {

std::string GetFullPath(const engine::Object* obj);    // "UIRoot/Panel/Button"; "" for none
std::string GetRootedPath(const engine::Object* obj);  // "/UIRoot/Panel/Button"

// Mirrors a model. `scale` is the scale with which it was made.
void FlipMesh(engine::Object& model, bool flip, engine::Vec3 scale);
void ChangeLayersRecursively(engine::Object& top, std::string_view layerName);

// These objects leave the tree at once, so that a list can be filled again in the same frame.
void DestoryChildren(engine::Object& parent, std::string_view path);  // all that are found at this path
void DestroyChildrenDetached(engine::Object& parent);

engine::SpritePtr FindSpriteByName(std::span<const engine::SpritePtr> list, std::string_view name);
// The name of the clip; "" without one.
std::string GetAnimationClip(int index, const engine::ClipPlayer& animation);

}  // namespace util
