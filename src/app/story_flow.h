// The stage of the story that is being played, for folders on lower floors. The story fills this in.
#pragma once

#include <cstdint>

#include "app/scene_kind.h"
#include "data/tables/story_phases.h"
#include "engine/hook.h"

struct StoryFlow {
  engine::Hook<void(int32_t mainPhase, int32_t subPhase, bool isReplay, bool isReplayIngame)> Start;
  engine::Hook<void(bool success)> MoveNext;  // ends the current phase and goes on
  engine::Hook<void()> Clear;                 // forgets the stage
};
inline constinit StoryFlow storyFlow;

SceneKind storySceneOf(int32_t mainPhase);  // the scene in which the stages of this phase are chosen
