// The platform's controllers hang below one object, which outlasts scenes and the soft restart.
#pragma once

#include "engine/world.h"

engine::Object& PlatformControllerBase();

// The controller of this class. The first call makes it, on an object of that name.
template <class T>
T& platformController(std::string_view name) {
  static engine::Ref<T> controller;
  if (!controller) {
    engine::Object& object = engine::Object::create(name, &PlatformControllerBase());
    controller = &object.add<T>();
  }
  return *controller;
}
