/*
 * Looks the shared parent object up by name and creates it only if missing.
 */
#include "platform/front/platform_object.h"

engine::Object& PlatformControllerBase() {
  constexpr auto name = "PlatformControllerBase";
  if (const auto found = engine::World::current().find(name)) return *found;
  engine::Object& made = engine::Object::create(name);
  made.keepAcrossScenes();
  return made;
}
