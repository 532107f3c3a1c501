// The sound of money that is being counted: it goes on until it is ended.
#pragma once

#include "core/sound_manager.h"

class CountingSound {
 public:
  void play(bool on) {
    if (isOn_ == on) return;
    isOn_ = on;
    if (on)
      SoundManager::PlayEffectLoopSound("FX_Money_Up");
    else
      SoundManager::StopEffectLoopSound("FX_Money_Up");
  }

 private:
  bool isOn_ = false;
};
