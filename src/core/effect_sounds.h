// What several places do with the sounds of effects.
#pragma once

#include "core/sound_manager.h"
#include "core/stored_setting_keys.h"
#include "engine/settings.h"

inline bool areEffectsMuted() { return engine::settings::getInt(StoredSettingKeys::SOUND_SET) != 0; }

// Ends the effect that was begun last, if it is this one.
inline void stopEffect(std::string_view name) {
  if (SoundManager::GetSound(false).LastInfo().soundName.ends_with(name)) SoundManager::StopEffect();
}
