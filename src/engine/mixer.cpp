#include "engine/mixer.h"

namespace engine {

void Mixer::add(VoicePtr voice) {
  std::lock_guard lock(mutex_);
  voices_.push_back(std::move(voice));
}

void Mixer::setVolume(Voice& voice, float volume) {
  std::lock_guard lock(mutex_);
  voice.volume = volume;
}

void Mixer::stop(Voice& voice) {
  std::lock_guard lock(mutex_);
  voice.over = true;
}

void Mixer::mix(std::span<int16_t> out) {
  std::lock_guard lock(mutex_);
  sum_.assign(out.size(), 0);
  for (const VoicePtr& voice : voices_) {
    if (voice->over || !voice->samples->ready) continue;
    const auto& values = voice->samples->values;
    const int volume = static_cast<int>(std::clamp(voice->volume, 0.f, 1.f) * 256);
    for (int& sample : sum_) {
      if (voice->place >= values.size()) {
        voice->over = !voice->loop || values.empty();
        if (voice->over) break;
        voice->place %= values.size();
      }
      sample += values[voice->place++] * volume / 256;
    }
  }
  std::erase_if(voices_, [](const VoicePtr& voice) { return voice->over; });
  for (size_t i = 0; i < out.size(); ++i) out[i] = static_cast<int16_t>(std::clamp(sum_[i], -32768, 32767));
}

}  // namespace engine
