// What the player has chosen in the settings and this device remembers.
#pragma once

#include "core/game_state.h"
#include "core/graphics.h"
#include "core/saved.h"
#include "engine/event.h"

namespace options {

inline const DeviceSaved<bool> effectsMuted{"SoundSet"};
inline const DeviceSaved<int> pushOff{"PushSet"};
inline const DeviceSaved<bool> guildChatAlarm{"GuildChatAlram", true};
inline const DeviceSaved<bool> profilePhotos{"ShowProfilePhoto", true};
inline const DeviceSaved<bool> vibration{"Vibration", true};
inline const DeviceSaved<bool> vibrationAtMatch{"VIBRATION_MATCHSUCCESS", true};
inline const Saved<bool> rankerLandmarks{"SHOW_RANKER_LANDMARK"};
// 0 is none, the others are rows of the table.
inline const DeviceSaved<int> lobbyMusic{"BGM_INDEX", 1};

inline engine::Event<>& graphicsChanged() {
  struct Switch {
    engine::Event<> changed;
  };
  return gameState<Switch>().changed;
}

}  // namespace options
