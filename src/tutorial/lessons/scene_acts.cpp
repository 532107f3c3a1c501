/*
 * Keeps a registry of SceneActs keyed by scene: each one enters itself as it is constructed, and
 * lessons then look it up by scene or tell all of them that a lesson was skipped.
 */
#include "tutorial/lessons/scene_acts.h"

#include <map>

namespace {
std::map<int32_t, const SceneActs*>& all() {
  // Built on first use, so a SceneActs that is a static object of another file can register
  // whatever the order of initialization.
  static std::map<int32_t, const SceneActs*> all;
  return all;
}
}  // namespace

SceneActs::SceneActs(SceneKind scene, Act act, Received received, Skipped skipped)
    : act(act), received(received), skipped(skipped) {
  all().emplace(scene, this);
}

const SceneActs* SceneActs::of(SceneKind scene) {
  const auto found = all().find(scene);
  return found == all().end() ? nullptr : found->second;
}

void SceneActs::tellSkipped(std::string_view tutorial) {
  for (const auto& [scene, acts] : all())
    if (acts->skipped) acts->skipped(tutorial);
}
