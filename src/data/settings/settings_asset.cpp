#include "data/settings/settings_asset.h"

#include <map>
#include <memory>

#include "engine/assets.h"
#include "engine/world.h"

namespace util {

const engine::Component& LoadSo(const engine::ComponentType& type) {
  struct Settings {
    std::unique_ptr<engine::Component> defaults;
    engine::Ref<engine::Component> authored;
    const engine::World* lookedUpFor = nullptr;
    bool wasAuthored = false;
  };
  static std::map<const engine::ComponentType*, Settings> all;
  Settings& settings = all[&type];
  if (!settings.defaults) settings.defaults.reset(type.create());

  const engine::World* const world = engine::World::exists() ? &engine::World::current() : nullptr;
  // What was loaded goes with its world, and the next world may have the same address.
  if (!settings.authored && world != nullptr && !world->quitting() &&
      (settings.wasAuthored || settings.lookedUpFor != world)) {
    settings.lookedUpFor = world;
    const std::string path = "ScriptableObject/" + type.name;
    if (engine::assets::hasTemplate(path)) {
      engine::Object& holder = *engine::assets::instantiate(path);
      holder.keepAcrossScenes();
      holder.setActive(false);
      for (const auto& component : holder.components())
        if (&component->type() == &type) settings.authored = *component;
    }
    settings.wasAuthored = settings.authored.alive();
  }
  return settings.authored ? *settings.authored : *settings.defaults;
}

}  // namespace util
