#include "app/scene_controller.h"

namespace {

std::map<int32_t, SceneRules>& registry() {
  static std::map<int32_t, SceneRules> rules;
  return rules;
}

}  // namespace

SceneRegistration::SceneRegistration(SceneKind scene, SceneRules rules) {
  if (!registry().emplace(scene, std::move(rules)).second)
    throw std::logic_error("scene " + std::to_string(scene) + " is registered twice");
}

const SceneRules& SceneRules::of(SceneKind scene) {
  static const SceneRules plain;
  const auto found = registry().find(scene);
  return found == registry().end() ? plain : found->second;
}

SceneFlowNeeds& SceneFlowNeeds::get() {
  static SceneFlowNeeds needs;
  return needs;
}
