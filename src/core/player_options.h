// What the player has chosen in the settings and this device remembers.
#pragma once

#include "core/game_state.h"
#include "core/graphics.h"
#include "core/saved.h"
#include "core/stored_setting_keys.h"
#include "engine/event.h"

namespace options {

inline const DeviceSaved<bool> effectsMuted{StoredSettingKeys::SOUND_SET};
inline const DeviceSaved<int> pushOff{StoredSettingKeys::PUSH_SET};
inline const DeviceSaved<bool> guildChatAlarm{StoredSettingKeys::GUILD_CHAT_ALRAM, true};
inline const DeviceSaved<bool> profilePhotos{StoredSettingKeys::SHOW_PROFILE_PHOTO, true};
inline const DeviceSaved<bool> vibration{StoredSettingKeys::VIBRATION, true};
inline const DeviceSaved<bool> vibrationAtMatch{StoredSettingKeys::VIBRATION_MATCHSUCCESS, true};
inline const Saved<bool> rankerLandmarks{StoredSettingKeys::SHOW_RANKER_LANDMARK};
// 0 is none, the others are rows of the table.
inline const DeviceSaved<int> lobbyMusic{StoredSettingKeys::BGM_INDEX, 1};

inline engine::Event<>& graphicsChanged() {
  struct Switch {
    engine::Event<> changed;
  };
  return gameState<Switch>().changed;
}

}  // namespace options
