#pragma once

#include <cstdint>
#include <string>

// The main phases: one teaches the game, one is the main story, and each that follows is a side story.
constexpr int32_t storyTutorial = 0, mainStory = 1;

// The key of a stage's phases in StoryTables::_storymodePhaseMap.
inline std::string storyPhasesKey(int32_t mainPhase, int32_t subPhase) {
  const bool isTutorial = mainPhase == storyTutorial && subPhase == 1;
  return isTutorial ? "0" : std::to_string(mainPhase) + "_" + std::to_string(subPhase);
}
