#pragma once

#include <string>

// The key of a stage's phases in StoryTables::_storymodePhaseMap.
inline std::string storyPhasesKey(int32_t mainPhase, int32_t subPhase) {
  const bool isTutorial = mainPhase == 0 && subPhase == 1;
  return isTutorial ? "0" : std::to_string(mainPhase) + "_" + std::to_string(subPhase);
}
