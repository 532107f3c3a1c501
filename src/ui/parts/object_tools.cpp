#include "ui/parts/object_tools.h"

#include <cstdio>

#include "core/scene_object_ex.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "engine/renderer.h"

using namespace engine;

namespace {

const ComponentClass<ActivationEventController> activation{"ActivationEventController"};

// Marks that templates may carry.
struct GUIIOSRecordComp : Component {};  // the recording button; no device of this edition records
struct PathController : Component {};
struct PreventSetLayer : Component {};
struct TabSizeUpdater : Component {};
struct UpdateMeshResolution : Component {};
const ComponentClass<GUIIOSRecordComp> recording{"GUIIOSRecordComp"};
const ComponentClass<PathController> pathController{"PathController"};
const ComponentClass<PreventSetLayer> preventSetLayer{"PreventSetLayer"};
const ComponentClass<TabSizeUpdater> tabSizeUpdater{"TabSizeUpdater"};
const ComponentClass<UpdateMeshResolution> meshResolution{"UpdateMeshResolution"};

}  // namespace

namespace TransformEx {

void DestroyChildren(Object& t) {
  for (size_t i = 0; i < t.childCount(); ++i) {
    Object& child = t.child(i);
    child.setActive(false);
    child.destroy();
  }
}

std::vector<Ref<Object>> GetChildAll(Object& t) {
  std::vector<Ref<Object>> all;
  t.forEach([&](Object& one) {
    if (&one != &t && one.activeInHierarchy()) all.emplace_back(one);
  });
  return all;
}

void ActivateChildren(Object& t, std::string_view name) {
  if (const Ref<Object> found = SceneObjectEx::FindDescendantsByName(t, name)) found->setActive(true);
}

void DeactivateChildren(Object& t) {
  for (const Ref<Object>& one : GetChildAll(t))
    if (one) one->setActive(false);
}

void DeactivateChildren(Object& t, std::string_view name) {
  for (const Ref<Object>& one : GetChildAll(t))
    if (one && one->name() == name) one->setActive(false);
}

Object& SetParent(Object& child, Object* parent, bool setScale) {
  const Vec3 position = child.position();
  const Rotation rotation = child.rotation();
  child.setParent(parent, !setScale);
  child.setPosition(position);
  child.setRotation(rotation);
  return child;
}

void SubstituteShader(Object& t, std::string_view prev, std::string_view next,
                      const std::function<void(Material&)>& callback,
                      const std::function<bool(Object&, const Material&)>& condition) {
  for (const Ref<Renderer>& renderer : t.allInChildren<Renderer>(true)) {
    const MaterialPtr& shared = renderer->sharedMaterial();
    if (!shared || shared->shader() != prev || (condition && !condition(renderer->object(), *shared)))
      continue;
    renderer->material().setShader(next);
    if (callback) callback(renderer->material());
  }
}

void SetVisibility(Object& t, bool visible) {
  for (const Ref<Renderer>& renderer : t.allInChildren<Renderer>(true)) renderer->setEnabled(visible);
}

void CopyFrom(Object& t, const Object& other) {
  t.setWorldPosition(other.worldPosition());
  t.setWorldRotation(other.worldRotation());
  t.setScale(other.scale());
}

int ChildOfIndex(const Object& t, const Object& c) {
  return c.parent().get() == &t ? int(c.siblingIndex()) : -1;
}

void InitTransform(Object& t) {
  t.setPosition({});
  t.setRotation({});
  t.setScale({1, 1, 1});
}

}  // namespace TransformEx

Ref<Object> BindProperty::once(std::string_view name) const {
  const Ref<Object> found = root_.findDeep(name);
  if (!found)
    logError("<color=cyan>Not Find ObjectName! TargetName : " + root_.name() +
             "</color> : ObjectName : " + std::string(name));
  return found;
}

std::vector<Ref<Object>> BindProperty::candidates(std::string_view name, bool contains) const {
  std::vector<Ref<Object>> found;
  const auto walk = [&](const auto& self, const Object& parent) -> void {
    for (size_t i = 0; i < parent.childCount(); ++i) {
      Object& child = parent.child(i);
      self(self, child);
      if (contains ? child.name().find(name) != name.npos : child.name() == name) found.emplace_back(child);
    }
  };
  walk(walk, root_);
  return found;
}

void BindProperty::lacks(std::string_view name, const std::type_info& kind) const {
  logWarning("Not Find Type! Widget : " + root_.name() + " ObjectName : " + std::string(name) +
             " FieldType : " + engine::detail::typeName(kind));
}

Ref<Object> TransformPool::Rent() {
  Ref<Object> one;
  while (!one && !free_.empty()) {
    one = free_.back();
    free_.pop_back();
  }
  if (!one && template_) {
    one = template_->instantiate();
    one->setParent(parent_.get());
  }
  if (one) one->setActive(true);
  return one;
}

void TransformPool::Return(Object& one) {
  one.setActive(false);
  if (std::ranges::count(free_, &one, &Ref<Object>::get) == 0) free_.emplace_back(one);
}

void ActivationEventController::enabled() {
  if (const auto action = _action) action();
}

void UIFreeAdvertisingIcon::Initialize(Ref<Object> adObj, Ref<Object> adFreeObj) {
  if (!std::exchange(initialized_, true)) {
    adObj_ = adObj;
    adFreeObj_ = adFreeObj;
  }
}

void UIFreeAdvertisingIcon::Refresh() const {
  if (!adObj_ || !adFreeObj_) return;
  const bool spared = tables().IsFreeAdvertising();
  adObj_->setActive(!spared);
  adFreeObj_->setActive(spared);
}

void UIFreeAdvertisingIcon::AllDisableIcon() const {
  for (const Ref<Object>& icon : {adObj_, adFreeObj_})
    if (icon) icon->setActive(false);
}

Ref<Object> UIFreeAdvertisingIcon::EnabledIcon() const {
  return tables().IsFreeAdvertising() ? adFreeObj_ : adObj_;
}

void CachedNumbers::AppendLookup(std::string& text, float value) {
  if (!std::isnormal(value) || value < 0) value = 0;
  char digits[64];
  // Rounded to five places first, because 3.07 is held as 3.0699999.
  text.append(digits, std::snprintf(digits, sizeof digits, "%.5f", value) - 3);
}
