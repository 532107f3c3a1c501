// A thing in the scene: a name, a place, children and components. Lookups give none when nothing is there.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/component.h"
#include "engine/math.h"
#include "engine/ref.h"

namespace engine {

class Object final : public Referable {
 public:
  // Without a parent it stands at the top of the current scene.
  static Object& create(std::string_view name, Object* parent = nullptr);
  // A copy of the whole subtree, whose name gets "(Clone)" at its end. References inside it point to the
  // copies. `prepare` sees the copy before any of its hooks run.
  Object& instantiate(Object* parent = nullptr, const std::function<void(Object&)>& prepare = {}) const;
  ~Object() override;

  const std::string& name() const { return name_; }
  void setName(std::string_view name) { name_ = name; }
  uint64_t id() const { return id_; }

  // --- hierarchy
  Ref<Object> parent() const { return parent_; }
  void setParent(Object* parent, bool keepWorldPose = true);
  size_t childCount() const { return children_.size(); }
  Object& child(size_t index) const { return *children_[index]; }
  size_t siblingIndex() const;
  void setSiblingIndex(size_t index);         // decides the drawing order among equal depths
  bool isChildOf(const Object& other) const;  // itself included
  // Grows through the whole tree, parents first; good for comparing two objects within a frame.
  uint32_t treeIndex() const;
  // "Anchor/btn_ok/label": one level a step, inactive objects included, exact names.
  Ref<Object> find(std::string_view path) const;
  // The first below this object that bears the name, depth first.
  Ref<Object> findDeep(std::string_view name) const;
  std::string path() const;                                  // for messages
  void forEach(const std::function<void(Object&)>& action);  // itself and all below, depth first

  // --- activity
  bool active() const { return active_; }
  bool activeInHierarchy() const { return shown_; }
  void setActive(bool on);
  int layer() const { return layer_; }
  void setLayer(int layer, bool children = false);
  void keepAcrossScenes();  // only an object without a parent; the others go with theirs

  // --- place
  Vec3 position() const { return position_; }  // local, as are rotation and scale
  Rotation rotation() const { return rotation_; }
  Vec3 scale() const { return scale_; }
  void setPosition(Vec3 position);
  void setRotation(Rotation rotation);
  void setScale(Vec3 scale);
  Vec3 angles() const { return rotation_.euler(); }
  void setAngles(Vec3 degrees) { setRotation(Rotation::euler(degrees)); }
  const Matrix& toWorld() const;
  Vec3 worldPosition() const { return toWorld().origin; }
  void setWorldPosition(Vec3 position);
  Rotation worldRotation() const;
  void setWorldRotation(Rotation rotation);
  Vec3 worldScale() const;

  // --- components
  template <class T>
  T& add() {
    return static_cast<T&>(add(componentType<T>()));
  }
  Component& add(const ComponentType& type);
  Ref<Component> addByName(std::string_view className);  // none when no such class is registered
  template <class T>
  Ref<T> get() const;
  template <class T>
  T& getOrAdd();
  template <class T>
  std::vector<Ref<T>> all() const;
  template <class T>
  Ref<T> inChildren(bool inactiveToo = false) const;  // depth first, itself first
  template <class T>
  std::vector<Ref<T>> allInChildren(bool inactiveToo = false) const;
  template <class T>
  Ref<T> inParents() const;  // itself first
  const std::vector<std::unique_ptr<Component>>& components() const { return components_; }

  // Calls the registered method on every component that has it; returns how many did.
  int send(std::string_view method, const Argument& argument = {});
  // As `send`, but also to all objects below.
  int broadcast(std::string_view method, const Argument& argument = {});

  void destroy();     // before the frame is drawn; found until then
  void destroyNow();  // inside the call

 private:
  friend class Component;
  friend class World;
  Object() = default;
  void setShown(bool shown);
  void moved();
  void rehung();
  std::vector<std::unique_ptr<Object>>& siblings() const;
  std::unique_ptr<Object> detach();
  void end();  // hooks of everything below, then every handle to it tests as none

  std::string name_;
  uint64_t id_ = 0;
  Object* parent_ = nullptr;
  std::vector<std::unique_ptr<Object>> children_;
  std::vector<std::unique_ptr<Component>> components_;
  Vec3 position_, scale_{1, 1, 1};
  Rotation rotation_;
  mutable Matrix world_;
  mutable bool worldStale_ = true;
  bool active_ = true, shown_ = false, persistent_ = false, dying_ = false;
  bool followed_ = false;  // a component wants to know of each move
  int layer_ = 0;
  uint32_t treeIndex_ = 0;
};

template <class T>
Ref<T> Object::get() const {
  for (const auto& component : components_)
    if (T* found = componentAs<T>(*component)) return Ref<T>(found);
  return {};
}

template <class T>
T& Object::getOrAdd() {
  if (Ref<T> found = get<T>()) return *found;
  return add<T>();
}

template <class T>
std::vector<Ref<T>> Object::all() const {
  std::vector<Ref<T>> found;
  for (const auto& component : components_)
    if (T* one = componentAs<T>(*component)) found.emplace_back(one);
  return found;
}

template <class T>
Ref<T> Object::inChildren(bool inactiveToo) const {
  if (!inactiveToo && !shown_) return {};
  if (Ref<T> own = get<T>()) return own;
  for (const auto& child : children_)
    if (Ref<T> found = child->inChildren<T>(inactiveToo)) return found;
  return {};
}

template <class T>
std::vector<Ref<T>> Object::allInChildren(bool inactiveToo) const {
  std::vector<Ref<T>> found;
  const auto collect = [&](const auto& self, const Object& object) -> void {
    if (!inactiveToo && !object.shown_) return;
    for (const auto& component : object.components_)
      if (T* one = componentAs<T>(*component)) found.emplace_back(one);
    for (const auto& child : object.children_) self(self, *child);
  };
  collect(collect, *this);
  return found;
}

template <class T>
Ref<T> Object::inParents() const {
  for (const Object* object = this; object != nullptr; object = object->parent_)
    if (Ref<T> found = object->get<T>()) return found;
  return {};
}

}  // namespace engine
