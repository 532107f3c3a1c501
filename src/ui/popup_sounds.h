// What is heard when a popup opens and when it closes.
#pragma once

#include "core/sound_manager.h"

namespace util {

inline void PlayPopupInSound() { SoundManager::PlayEffect("FX_Popup_In"); }
inline void PlayPopupOutSound() { SoundManager::PlayEffect("FX_Popup_Out"); }

}  // namespace util
