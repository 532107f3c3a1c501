// What several places do with the sounds of effects.
#pragma once

#include "core/sound_manager.h"

// "FX_Timer" is "Sound/FX_Timer". Names that have the folder already, as in some tables, stay as they are.
std::string soundPath(std::string_view name);

// Ends all effects but the endless ones, if this was the last to begin.
inline void stopEffect(std::string_view name) {
  if (SoundManager::GetSound(false).LastInfo().soundName.ends_with(name)) SoundManager::StopEffect();
}
