// What several places do with the sounds of effects.
#pragma once

#include "core/sound_manager.h"

// Ends the effect that was begun last, if it is this one.
inline void stopEffect(std::string_view name) {
  if (SoundManager::GetSound(false).LastInfo().soundName.ends_with(name)) SoundManager::StopEffect();
}
