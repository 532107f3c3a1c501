// Ways through the scene beyond those of engine::Object.
#pragma once

#include "engine/mesh.h"
#include "engine/object.h"
#include "engine/physics.h"

namespace SceneObjectEx {

using engine::Object;
using engine::Ref;

// A template as a child, at the root without a parent. A list's row gets the component of its name:
// "ITEM_dice_small" for DICE_SMALL.
Ref<Object> AddChild(std::string_view path, Object* parent, bool isItem);

std::string GetFullName(const Object& object);  // "/UIRoot/Panel/Button"
// Follows the path "A/B/C" from `object`, which may itself be A. The log tells which step is missing.
Ref<Object> GetSceneObjectByFullName(Object& object, std::string_view fullName);
Ref<Object> FindDescendantsByName(Object& object, std::string_view name);  // the object itself counts, too
// The nearest object that has a component of this class. The search begins at the object itself and goes
// upwards.
Ref<Object> FindUpward(Object& object, std::string_view componentName);
std::vector<Ref<Object>> Sibling(const Object& object);  // the others below the same parent

void BroadCastAll(std::string_view functionName);  // calls that function of every component in the scene

engine::Box GetMinMaxOnMesh(const engine::MeshRenderer& renderer);  // in the world

}  // namespace SceneObjectEx
