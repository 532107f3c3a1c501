// What several places do with the sounds of effects.
#pragma once

#include "core/sound_manager.h"

// "FX_Timer" is "Sound/FX_Timer". Some callers and tables write the folder themselves, and it stands only once.
std::string soundPath(std::string_view name);

// Ends the effect that was begun last, if it is this one.
inline void stopEffect(std::string_view name) {
  if (SoundManager::GetSound(false).LastInfo().soundName.ends_with(name)) SoundManager::StopEffect();
}
