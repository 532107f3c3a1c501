// What the flow of scenes and the room ask of those who stand above them and fill this in.
#pragma once

#include <cstdint>

struct USER_BOOST_DATA;
namespace engine {
class Object;
}

struct FlowHooks {
  bool (*refusesScene)(int32_t scene) = nullptr;  // and has told the player why
  void (*sceneIsMissing)() = nullptr;
  void (*sceneBegan)() = nullptr;       // its controller has brought its screen
  void (*closeMatchPopup)() = nullptr;  // the one that shows the search for a match
  bool (*isStoryPlaying)() = nullptr;
  void (*giveUpLoading)(int32_t errorCode) = nullptr;  // tells the player, and leads to a new login
  void (*matchBegins)(engine::Object& controller) = nullptr;
  void (*fillBoosts)(USER_BOOST_DATA& own) = nullptr;  // the player's, as they are now
};
inline constinit FlowHooks flowHooks;
