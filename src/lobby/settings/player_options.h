// What the player has chosen in the settings and this device remembers.
#pragma once

#include "core/saved.h"

namespace options {

enum class Graphics { low = -1, normal, high };

inline const Saved<bool> effectsMuted{"SoundSet"};
inline const Saved<int> pushOff{"PushSet"};
inline const Saved<bool> guildChatAlarm{"GuildChatAlram", true};
inline const Saved<bool> profilePhotos{"ShowProfilePhoto", true};
inline const Saved<Graphics> graphics{"GRAPHIC_HIGH", Graphics::normal};
inline const Saved<bool> vibration{"Vibration", true};
inline const Saved<bool> vibrationAtMatch{"VIBRATION_MATCHSUCCESS", true};
inline const Saved<bool> rankerLandmarks{"SHOW_RANKER_LANDMARK"};
inline const Saved<int> lobbyMusic{"BGM_INDEX", 1};  // 0 is none, the others are rows of the table

}  // namespace options
