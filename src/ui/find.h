// Looking for parts of a template whose path is only known at run time; fixed ones are members (bound.h).
#pragma once

#include "engine/object.h"

namespace util {

// What is missing is logged, once for each path, unless the caller expects that.
engine::Ref<engine::Object> Find(const engine::Object& target, std::string_view path,
                                 bool isIgnoreNullLog = false);

template <class T>
engine::Ref<T> GetComponent(const engine::Object& val, std::string_view path, bool isIgnoreLog = false) {
  const auto object = Find(val, path, isIgnoreLog);
  return object ? object->get<T>() : nullptr;
}
template <class T>
engine::Ref<T> GetOrAddComponent(const engine::Object& go, std::string_view path) {
  const auto object = Find(go, path, true);
  return object ? &object->getOrAdd<T>() : nullptr;
}
template <class T>
engine::Ref<T> GetComponentInChildrenExceptMe(const engine::Object& target) {
  for (size_t i = 0; i < target.childCount(); ++i)
    if (const auto found = target.child(i).inChildren<T>(true)) return found;
  return {};
}

// The first object whose name contains `name`, or with `exactly` is `name`. The search begins with the object
// itself, and goes down or up from there. With `isEnabled` it finds only what is shown.
engine::Ref<engine::Object> FindChildRecursive(engine::Object& This, std::string_view name,
                                               bool exactly = false, bool isEnabled = false);
engine::Ref<engine::Object> FindParentRecursive(engine::Object& This, std::string_view name,
                                                bool exactly = false);

// Puts something of the UI right above something on the board.
void TransToUIWorldPoint(engine::Object& uiObj, const engine::Object& worldObj);

void SetObjectVisible(const engine::Object& go, bool visible);

}  // namespace util
