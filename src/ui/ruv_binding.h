// What a component's `Bound` members fall back on.
#pragma once

#include "engine/object.h"

// Marks an object of a template under a short path of its own, which counts wherever the object stands.
struct RUVBinding : engine::Component {
  std::string _path;
  void fields(engine::FieldVisitor& f) override { f("_path", _path); }
};

// Keeps one stand-in of each kind on a hidden object: writing to it has no visible effect.
class RUVBindingManager : public engine::Component {
 public:
  static engine::Object& GetDefaultSceneObject();
  template <class T>
  static T& Default() {
    engine::Object& object = GetDefaultSceneObject();
    if constexpr (std::is_same_v<T, engine::Object>) {
      return object;
    } else {
      T& standIn = object.getOrAdd<T>();
      standIn.setEnabled(false);
      return standIn;
    }
  }
};
