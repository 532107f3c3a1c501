/*
 * Finds objects in the tree by path, name or component, and also adds, calls and measures them.
 * Searches for a single object answer with a Ref that is empty when nothing fits, so callers have
 * to check it. A missing step of a path and a renderer without a mesh are logged as well.
 */
#include "core/scene_object_ex.h"

#include "core/math_ex.h"
#include "core/mlog.h"
#include "core/object_trees.h"
#include "core/plain_text.h"
#include "engine/assets.h"
#include "engine/world.h"

namespace SceneObjectEx {

Ref<Object> AddChild(std::string_view path, Object* parent, bool isItem) {
  const Ref<Object> made = engine::assets::instantiate(path, parent);
  // An object named Ring gets the component ITEM_ring.
  if (made && isItem) made->addByName("ITEM_" + data::lowerCase(made->name()));
  return made;
}

std::string GetFullName(const Object& object) { return util::GetRootedPath(&object); }

Ref<Object> GetSceneObjectByFullName(Object& object, std::string_view fullName) {
  Ref<Object> at = object;
  while (!fullName.empty() && fullName != at->name()) {
    const std::string_view step = fullName.substr(0, fullName.find('/'));
    // The last step has no slash after it, hence the min.
    fullName.remove_prefix(std::min(fullName.size(), step.size() + 1));
    // Lets a path begin with the object's own name: from A, both A/B/C and B/C lead to C.
    if (step == at->name()) continue;
    at = at->find(step);
    if (!at) {
      MLog::LogError("trChild == null " + std::string(step));
      return {};
    }
  }
  return at;
}

Ref<Object> FindDescendantsByName(Object& object, std::string_view name) {
  return object.name() == name ? Ref<Object>(object) : object.findDeep(name);
}

Ref<Object> FindUpward(Object& object, std::string_view componentName) {
  for (Ref<Object> at = object; at; at = at->parent())
    for (const auto& component : at->components())
      if (component->type().name == componentName) return at;
  return {};
}

std::vector<Ref<Object>> Sibling(const Object& object) {
  std::vector<Ref<Object>> others;
  const Ref<Object> parent = object.parent();
  // Without a parent the loop doesn't run. Addresses are compared because siblings may share a
  // name.
  for (size_t i = 0; parent && i < parent->childCount(); ++i)
    if (&parent->child(i) != &object) others.emplace_back(parent->child(i));
  return others;
}

void BroadCastAll(std::string_view functionName) {
  // A root may be gone by its turn if the call to an earlier one destroyed it.
  for (const Ref<Object>& root : engine::World::current().roots())
    if (root && root->active()) root->broadcast(functionName);
}

engine::Box GetMinMaxOnMesh(const engine::MeshRenderer& renderer) {
  if (renderer.mesh == nullptr || renderer.mesh->corners.empty()) {
    MLog::LogError("renderer.mesh == null", &renderer.object());
    return {};
  }
  const engine::Matrix& place = renderer.object().toWorld();
  // Starting from a real corner keeps the origin out of the box when the mesh lies elsewhere.
  const engine::Vec3 first = place.point(renderer.mesh->corners.front().position);
  engine::Box box{first, first};
  for (const engine::Mesh::Corner& corner : renderer.mesh->corners) {
    const engine::Vec3 point = place.point(corner.position);
    box = {MathEx::GetMin(box.low, point), MathEx::GetMax(box.high, point)};
  }
  return box;
}

}  // namespace SceneObjectEx
