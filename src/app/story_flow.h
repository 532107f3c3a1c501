// The stage of the story that is being played, for those who stand below the story and take it on. The story
// fills this in.
#pragma once

#include <cstdint>

struct StoryFlow {
  void (*Start)(int32_t mainPhase, int32_t subPhase, bool isReplay, bool isReplayIngame) = nullptr;
  void (*MoveNext)(bool success) = nullptr;  // the present phase is over
  void (*Clear)() = nullptr;                 // no stage is played any more
};
inline constinit StoryFlow storyFlow;

int32_t storySceneOf(int32_t mainPhase);  // where its stages are chosen
