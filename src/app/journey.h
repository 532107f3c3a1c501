// Where the player has come from. The way back (SceneFlow::GetPrevScene) is no answer to that: going back takes
// scenes off it, and older ones come to light.
#pragma once

#include "app/scene_kind.h"
#include "core/game_state.h"
#include "engine/hook.h"
#include "engine/object.h"

struct Journey {
  SceneKind leftScene = 0;                    // for the present one
  double arrivedAt = 0;                       // at the present one, by engine::realTime()
  bool hasPlayed = false;                     // a match, since the last visit to the lobby
  engine::Ref<engine::Object> loadingScreen;  // covers the way into a match and out of it
};
inline const Journey& journey() { return gameState<Journey>(); }

inline engine::Hook<bool()> isConnectionLost;  // and a popup tells the player so
