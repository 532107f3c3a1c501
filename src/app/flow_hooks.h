// What the flow of scenes and the room ask of the UI, which stands above them and fills this in.
#pragma once

#include <cstdint>

struct FlowHooks {
  bool (*refusesScene)(int32_t scene) = nullptr;  // and has told the player why
  void (*closeMatchPopup)() = nullptr;            // the one that shows the search for a match
  bool (*isStoryPlaying)() = nullptr;
  void (*giveUpLoading)(int32_t errorCode) = nullptr;  // tells the player, and leads to a new login
};
inline constinit FlowHooks flowHooks;
