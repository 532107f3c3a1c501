#include "core/singleton_obj.h"

engine::Object& ControllerBase() {
  constexpr const char* name = "ControllerBase";
  if (const auto found = engine::World::current().find(name)) return *found;
  engine::Object& made = engine::Object::create(name);
  made.keepAcrossScenes();
  return made;
}
