#include "app/story_flow.h"

#include "app/scene_flow.h"

SceneKind storySceneOf(int32_t mainPhase) {
  if (mainPhase < mainStory) return SCENE::SCENE_LOBBY;
  return mainPhase == mainStory ? SCENE::SCENE_STORYMODE : SCENE::SCENE_STORYMODE_SUB;
}
