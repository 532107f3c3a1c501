// The stage of the story that is being played, for folders on lower floors, which call these functions. The
// story fills them in.
#pragma once

#include <cstdint>

#include "app/scene_kind.h"
#include "data/tables/story_phases.h"

struct StoryFlow {
  void (*Start)(int32_t mainPhase, int32_t subPhase, bool isReplay, bool isReplayIngame) = nullptr;
  void (*MoveNext)(bool success) = nullptr;  // ends the current phase and goes on
  void (*Clear)() = nullptr;                 // forgets the stage
};
inline constinit StoryFlow storyFlow;

SceneKind storySceneOf(int32_t mainPhase);  // the scene in which the stages of this phase are chosen
