// What an object can do and show. Components are added to objects and die with them.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/fields.h"
#include "engine/ref.h"
#include "engine/routine.h"

namespace engine {

class Object;
struct ComponentType;

// What a clip event, a template's handler list or a call by name may pass on.
using Argument = std::variant<std::monostate, std::string, int, float, Ref<Object>>;

class Component : public Referable {
 public:
  Component() = default;
  ~Component() override;

  Object& object() const { return *object_; }
  const ComponentType& type() const { return *type_; }

  // Hooks. An exception that leaves one is logged and ends only that one.
  virtual void created() {}  // inside add or instantiate; for an inactive object at its first activation
  virtual void enabled() {}  // on each change of `activeAndEnabled`
  virtual void disabled() {}
  virtual void started() {}  // once, before the first update
  virtual void update() {}
  virtual void animate() {}  // after the routines: clips
  virtual void lateUpdate() {}
  // Every World::fixedStep of scaled seconds; the first may come before `started`.
  virtual void fixedStep() {}
  virtual void destroyed() {}
  // These three come to hidden objects as well, but not before `created`.
  virtual void quit() {}                      // before anything is torn down
  virtual void paused(bool /*isPause*/) {}    // the program went to the background, or came back
  virtual void focused(bool /*hasFocus*/) {}  // so does the window's focus
  // Called while the change is being made, also on inactive objects. They should only note what has to be
  // updated.
  virtual void moved() {}   // the place of this object or of one above it; once until `toWorld` is read
  virtual void rehung() {}  // another parent or place among its siblings, for this object or one above it

  // The fields that templates and clips may set; `fieldsChanged` follows a writing visit.
  virtual void fields(FieldVisitor&) {}
  virtual void fieldsChanged() {}
  // Called on a copy after its fields are set and before `created`, to take over what is no authored field.
  virtual void copied(const Component& /*original*/) {}

  bool isEnabled() const { return enabled_; }
  void setEnabled(bool on);
  bool activeAndEnabled() const { return running_; }

  // Starts a routine that ends with this component, or when its object is hidden; `setEnabled` leaves it
  // alone. Its first step runs inside the call. While the object is hidden none is started, which is logged.
  RoutineHandle start(Routine routine, std::string_view name = {});
  // Starts the routine and ends those that were started under this name before.
  RoutineHandle restart(Routine routine, std::string_view name);
  void stop(std::string_view name);  // ends all routines with that name; those who wait for one go on
  void stopAll();

  // Calls a registered method of this component, and starts the routine if it returns one. False when there
  // is no method of that name.
  bool call(std::string_view method, const Argument& argument = {});
  // Calls the method after `delay` seconds of game time, and then again each `repeat` seconds, also while the
  // object is inactive.
  void invoke(std::string_view method, float delay, float repeat = 0);
  void cancelInvoke(std::string_view method = {});

  // Runs when this component is destroyed: subscriptions and tasks end there.
  void whenDestroyed(std::function<void()> action) { endings_.push_back(std::move(action)); }

  void destroy();     // before the frame is drawn
  void destroyNow();  // inside the call, also from this component's own hooks

 protected:
  // For the engine's own base classes, which keep lists of active components. Called before `enabled` and
  // `disabled`, so that derived classes can use those freely.
  virtual void enlist(bool) {}

 private:
  friend class Execution;
  friend class Object;
  friend class World;
  void forget(const Execution& ended);
  void refresh();  // brings `running_` and the hooks in line with the object's activity

  Object* object_ = nullptr;
  const ComponentType* type_ = nullptr;
  std::vector<std::function<void()>> endings_;
  std::vector<RoutineHandle> routines_, delayed_;
  bool enabled_ = true, running_ = false, created_ = false, started_ = false, dying_ = false;
};

struct Method {
  template <class T, class Result, class... Parameter>
  Method(std::string_view name, Result (T::*method)(Parameter...));

  std::string_view name;
  std::function<Routine(Component&, const Argument&)> call;  // an empty routine for an ordinary method
};

// What is known of a component class at run time.
struct ComponentType {
  std::string name;
  Component* (*create)();
  bool updates, animates, lateUpdates, fixedSteps, follows;  // whether it has these hooks at all
  std::vector<Method> methods;
  const ComponentType* base = nullptr;
  size_t number = nextNumber();

  const Method* method(std::string_view name) const;
  static const ComponentType* find(std::string_view name);  // letter case counts
  static size_t nextNumber();
};

// What dynamic_cast answers, remembered for each class of components.
template <class T>
T* componentAs(Component& component);

template <class T>
ComponentType& componentType();

// Registers a component under its class name, with the methods that are called by name:
//   const ComponentClass<GUISpotLight> registered{"GUISpotLight", {{"OnClick", &GUISpotLight::OnClick}}};
// Methods of a base are found as well when it is named as the second type.
template <class T, class Base = Component>
struct ComponentClass {
  explicit ComponentClass(std::string_view name, std::vector<Method> methods = {});
};

void registerComponent(ComponentType& type);

namespace detail {
std::string typeName(const std::type_info& type);
template <class P>
std::decay_t<P> argumentAs(const Argument& argument) {
  using Value = std::decay_t<P>;
  if (const auto* same = std::get_if<Value>(&argument)) return *same;
  if constexpr (std::is_arithmetic_v<Value>) {
    if (const int* number = std::get_if<int>(&argument)) return static_cast<Value>(*number);
    if (const float* number = std::get_if<float>(&argument)) return static_cast<Value>(*number);
  }
  return Value();
}
}  // namespace detail

template <class T, class Result, class... Parameter>
Method::Method(std::string_view name, Result (T::*method)(Parameter...)) : name(name) {
  static_assert(sizeof...(Parameter) <= 1, "a method called by name takes at most one argument");
  call = [method](Component& component, const Argument& argument) -> Routine {
    T& self = static_cast<T&>(component);
    if constexpr (std::is_same_v<Result, Routine>) {
      return (self.*method)(detail::argumentAs<Parameter>(argument)...);
    } else {
      (self.*method)(detail::argumentAs<Parameter>(argument)...);
      return Routine();
    }
  };
}

template <class T>
ComponentType& componentType() {
  static ComponentType type{detail::typeName(typeid(T)),
                            []() -> Component* {
                              if constexpr (std::is_abstract_v<T>)
                                return nullptr;
                              else
                                return new T;
                            },
                            !std::is_same_v<decltype(&T::update), void (Component::*)()>,
                            !std::is_same_v<decltype(&T::animate), void (Component::*)()>,
                            !std::is_same_v<decltype(&T::lateUpdate), void (Component::*)()>,
                            !std::is_same_v<decltype(&T::fixedStep), void (Component::*)()>,
                            !std::is_same_v<decltype(&T::moved), void (Component::*)()> ||
                                !std::is_same_v<decltype(&T::rehung), void (Component::*)()>,
                            {},
                            nullptr};
  return type;
}

template <class T>
T* componentAs(Component& component) {
  constexpr ptrdiff_t unknown = PTRDIFF_MIN, none = PTRDIFF_MIN + 1;
  // The distance in bytes from the component to its part T, by type number.
  static std::vector<ptrdiff_t> distances;
  const size_t number = component.type().number;
  if (number >= distances.size()) distances.resize(number + 64, unknown);
  ptrdiff_t& distance = distances[number];
  char* const start = reinterpret_cast<char*>(&component);
  if (distance == unknown) {
    T* found = dynamic_cast<T*>(&component);
    distance = found == nullptr ? none : reinterpret_cast<char*>(found) - start;
  }
  return distance == none ? nullptr : reinterpret_cast<T*>(start + distance);
}

template <class T, class Base>
ComponentClass<T, Base>::ComponentClass(std::string_view name, std::vector<Method> methods) {
  ComponentType& type = componentType<T>();
  type.name = name;
  type.methods = std::move(methods);
  if constexpr (!std::is_same_v<Base, Component>) type.base = &componentType<Base>();
  registerComponent(type);
}

}  // namespace engine
