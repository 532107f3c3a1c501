// Small things done with trees of objects, beyond engine::Object, core/scene_object_ex.h and ui/find.h.
#pragma once

#include <functional>

#include "engine/material.h"
#include "engine/object.h"

namespace TransformEx {

using engine::Object;

void DestroyChildren(Object& t);                          // hidden at once, gone with the frame
std::vector<engine::Ref<Object>> GetChildAll(Object& t);  // all below it that are shown
void ActivateChildren(Object& t, std::string_view name);  // the first of that name, itself included
void DeactivateChildren(Object& t);                       // each of GetChildAll
void DeactivateChildren(Object& t, std::string_view name);
// Hangs `child` below another parent. Its local place and rotation stay. With `setScale` its local scale
// stays, too, else its size in the world.
Object& SetParent(Object& child, Object* parent, bool setScale = false);
void SubstituteShader(Object& t, std::string_view prev, std::string_view next,
                      const std::function<void(engine::Material&)>& callback = {},
                      const std::function<bool(Object&, const engine::Material&)>& condition = {});
void SetVisibility(Object& t, bool visible);  // of every renderer
void CopyFrom(Object& t, const Object& other);
int ChildOfIndex(const Object& t, const Object& c);  // -1: not its child
void InitTransform(Object& t);

}  // namespace TransformEx

// Nothing in the game uses this: take Bound (ui/bound.h).
//
// Parts of a template by their names, however deep they stand:
//
//   BindProperty(*this)("title", title_)("slots", slots_).Multi("star", stars_).MultiContains("eff_", effects_);
//
// Of several with one name, the first from the top counts.
class BindProperty {
 public:
  using Object = engine::Object;
  template <class T>
  using List = std::vector<engine::Ref<T>>;

  explicit BindProperty(const engine::Component& target) : root_(target.object()) {}

  template <class T>
  BindProperty& operator()(std::string_view name, engine::Ref<T>& field) {
    if (const engine::Ref<T> found = part<T>(once(name), name)) field = found;
    return *this;
  }
  // Fills a list of objects with the children of the object that has this name. Fills a list of components
  // with all that are shown at and below it.
  template <class T>
  BindProperty& operator()(std::string_view name, List<T>& field) {
    const engine::Ref<Object> found = once(name);
    if (!found) return *this;
    if constexpr (std::is_same_v<T, Object>) {
      field.clear();
      for (size_t i = 0; i < found->childCount(); ++i) field.emplace_back(found->child(i));
    } else {
      field = found->allInChildren<T>();
    }
    return *this;
  }
  // Finds everything with this name, or with `contains` everything whose name contains it. Inner objects come
  // before outer ones.
  template <class T>
  BindProperty& Multi(std::string_view name, List<T>& field, bool contains = false) {
    field.clear();
    for (const engine::Ref<Object>& candidate : candidates(name, contains))
      if (const engine::Ref<T> found = part<T>(candidate, name)) field.push_back(found);
    return *this;
  }
  template <class T>
  BindProperty& MultiContains(std::string_view name, List<T>& field) {
    return Multi(name, field, true);
  }

 private:
  engine::Ref<Object> once(std::string_view name) const;
  List<Object> candidates(std::string_view name, bool contains) const;
  void lacks(std::string_view name, const std::type_info& kind) const;
  template <class T>
  engine::Ref<T> part(const engine::Ref<Object>& object, std::string_view name) const {
    if constexpr (std::is_same_v<T, Object>) {
      return object;
    } else {
      if (!object) return {};
      const engine::Ref<T> found = object->get<T>();
      if (!found) lacks(name, typeid(T));
      return found;
    }
  }

  Object& root_;
};

// Nothing in the game uses this: take Object::instantiate.
//
// Copies of an object that are used again.
class TransformPool {
 public:
  TransformPool(const engine::Object& original, engine::Object* parent)
      : template_(&original), parent_(parent) {}

  engine::Ref<engine::Object> Rent();  // shown; none when the original is gone and no copy is free
  void Return(engine::Object& one);

 private:
  engine::Ref<const engine::Object> template_;
  engine::Ref<engine::Object> parent_;
  std::vector<engine::Ref<engine::Object>> free_;
};

struct ActivationEventController : engine::Component {
  std::function<void()> _action;  // each time it is enabled
  void enabled() override;
};

// An advert's icon, and the one that takes its place while the player has a pass that spares all adverts.
class UIFreeAdvertisingIcon {
 public:
  void Initialize(engine::Ref<engine::Object> adObj, engine::Ref<engine::Object> adFreeObj);  // once
  void Refresh() const;
  void AllDisableIcon() const;
  engine::Ref<engine::Object> EnabledIcon() const;

 private:
  engine::Ref<engine::Object> adObj_, adFreeObj_;
  bool initialized_ = false;
};

namespace CachedNumbers {
// "12.34", cut off and not rounded; "0.00" for what is no positive number. Allocates only to grow `text`.
void AppendLookup(std::string& text, float value);
}  // namespace CachedNumbers
