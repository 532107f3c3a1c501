#include "ui/find.h"

#include "engine/log.h"
#include "engine/renderer.h"
#include "widgets/measure.h"

namespace util {

using engine::Object;
using engine::Ref;

namespace {

bool named(const Object& object, std::string_view name, bool exactly) {
  return exactly ? object.name() == name : object.name().find(name) != std::string::npos;
}

}  // namespace

Ref<Object> Find(const Object& target, std::string_view path, bool isIgnoreNullLog) {
  const Ref<Object> found = target.find(path);
  if (!found && !isIgnoreNullLog)
    engine::logErrorOnce("Find fail: " + target.path() + " " + std::string(path));
  return found;
}

Ref<Object> FindChildRecursive(Object& This, std::string_view name, bool exactly, bool isEnabled) {
  if (named(This, name, exactly) && (!isEnabled || This.activeInHierarchy())) return This;
  for (size_t i = 0; i < This.childCount(); ++i)
    if (const auto found = FindChildRecursive(This.child(i), name, exactly, isEnabled)) return found;
  return {};
}

Ref<Object> FindParentRecursive(Object& This, std::string_view name, bool exactly) {
  for (Ref<Object> object = This; object; object = object->parent())
    if (named(*object, name, exactly)) return object;
  return {};
}

void TransToUIWorldPoint(Object& uiObj, const Object& worldObj) {
  const engine::Vec3 place = widget::seenFrom(worldObj.worldPosition(), worldObj, uiObj);
  uiObj.setWorldPosition({place.x, place.y + 0.1f, 0});
}

void SetObjectVisible(const Object& go, bool visible) {
  for (const auto& renderer : go.allInChildren<engine::Renderer>()) renderer->setEnabled(visible);
}

}  // namespace util
