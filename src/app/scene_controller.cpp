#include "app/scene_controller.h"

namespace {

std::map<int32_t, SceneInfo>& scenes() {
  static std::map<int32_t, SceneInfo> all;
  return all;
}

}  // namespace

void registerScene(SceneInfo scene) {
  const int32_t number = scene.scene;
  if (!scenes().emplace(number, std::move(scene)).second)
    throw std::logic_error("scene " + std::to_string(number) + " is registered twice");
}

const SceneInfo* SceneInfo::of(SceneKind scene) {
  const auto found = scenes().find(scene);
  return found == scenes().end() ? nullptr : &found->second;
}

const SceneInfo& SceneInfo::of(const SceneController& controller) {
  for (const auto& [number, scene] : scenes())
    if (&scene.controller == &controller.type()) return scene;
  throw std::logic_error(controller.type().name + " is no scene's: it has no Scene<> beside it");
}

const SceneRules& SceneRules::of(SceneKind scene) {
  static const SceneRules plain;
  const SceneInfo* const known = SceneInfo::of(scene);
  return known != nullptr ? known->rules : plain;
}
