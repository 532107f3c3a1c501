// Small things done to an object and all below it.
#pragma once

#include "engine/clip.h"
#include "engine/draw.h"
#include "engine/object.h"

namespace util {

std::string GetFullPath(const engine::Object* obj);    // "UIRoot/Panel/Button"; "" for none
std::string GetRootedPath(const engine::Object* obj);  // "/UIRoot/Panel/Button"

// Mirrors a model; `scale` is the one it was made with.
void FlipMesh(engine::Object& model, bool flip, engine::Vec3 scale);
void ChangeLayersRecursively(engine::Object& top, std::string_view layerName);

// They leave the tree at once, so that a list can be filled and laid out in the same frame.
void DestoryChildren(engine::Object& parent, std::string_view path);  // all that are found there
void DestroyChildrenDetached(engine::Object& parent);

engine::SpritePtr FindSpriteByName(std::span<const engine::SpritePtr> list, std::string_view name);
std::string GetAnimationClip(int index, const engine::ClipPlayer& animation);  // its name; "" for none

}  // namespace util
