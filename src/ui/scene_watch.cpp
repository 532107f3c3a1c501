#include "ui/scene_watch.h"

#include <vector>

namespace {
auto& watches() {
  static std::vector<void (*)(SceneMessageEx&)> all;
  return all;
}
}  // namespace

SceneWatch::SceneWatch(void (*begin)(SceneMessageEx&)) { watches().push_back(begin); }

void SceneWatch::beginAll(SceneMessageEx& scene) {
  for (const auto begin : watches()) begin(scene);
}
