#include "data/settings/settings_asset.h"

#include <map>
#include <memory>

#include "engine/assets.h"
#include "engine/world.h"

namespace {

struct Settings {
  std::unique_ptr<engine::Component> defaults;
  engine::Ref<engine::Component> authored;  // by content; it ends with its world
  const engine::World* lookedUpFor = nullptr;
  bool wasAuthored = false;
};

// The component in the template of its name; none when content has no such template.
engine::Ref<engine::Component> fromTemplate(const engine::ComponentType& type) {
  const std::string path = "ScriptableObject/" + type.name;
  if (!engine::assets::hasTemplate(path)) return {};
  engine::Object& holder = *engine::assets::instantiate(path);
  holder.keepAcrossScenes();
  holder.setActive(false);
  engine::Ref<engine::Component> authored;
  for (const auto& component : holder.components())
    if (&component->type() == &type) authored = *component;
  return authored;
}

std::map<const engine::ComponentType*, Settings>& known() {
  static std::map<const engine::ComponentType*, Settings> all;
  return all;
}

}  // namespace

namespace util {

const engine::Component& LoadSo(const engine::ComponentType& type) {
  Settings& settings = known()[&type];
  if (!settings.defaults) settings.defaults.reset(type.create());
  if (settings.authored) return *settings.authored;

  // Each world is asked once. A new one may have the address of the last, so a component that has ended is a
  // sign of a new world too.
  const engine::World* const world = engine::World::exists() ? &engine::World::current() : nullptr;
  const bool isNewWorld = world != settings.lookedUpFor || settings.wasAuthored;
  if (world != nullptr && !world->quitting() && isNewWorld) {
    settings.lookedUpFor = world;
    settings.authored = fromTemplate(type);
    settings.wasAuthored = settings.authored.alive();
  }
  return settings.authored ? *settings.authored : *settings.defaults;
}

void ForgetSo() {
  for (auto& [type, settings] : known()) {
    if (settings.authored) settings.authored->object().destroyNow();
    settings.lookedUpFor = nullptr;
  }
}

}  // namespace util
