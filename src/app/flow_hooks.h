// Functions that the flow of scenes and the room call, and that folders on higher floors fill in.
#pragma once

#include <cstdint>
#include <functional>

#include "app/scene_kind.h"

struct USER_BOOST_DATA;
namespace engine {
class Object;
}

struct FlowHooks {
  // True: the scene must not open now, and the player was told why.
  bool (*refusesScene)(SceneKind scene) = nullptr;
  void (*sceneIsMissing)() = nullptr;
  void (*sceneBegan)() = nullptr;       // the new scene's controller has opened its screen
  void (*closeMatchPopup)() = nullptr;  // the popup that shows the search for a match
  void (*closePopups)() = nullptr;
  void (*endSearch)() = nullptr;  // for a match, if there is one; at once, so that its popup may close
  // Calls `then` when the server has confirmed it; never if the match is about to begin.
  void (*leaveSeat)(std::function<void()> then) = nullptr;
  bool (*isStoryPlaying)() = nullptr;
  // Tells the player that loading has failed, and leads to a new login.
  void (*giveUpLoading)(int32_t errorCode) = nullptr;
  void (*matchBegins)(engine::Object& controller) = nullptr;
  void (*fillBoosts)(USER_BOOST_DATA& own) = nullptr;  // writes the player's present boosts into the record
};
inline constinit FlowHooks flowHooks;
