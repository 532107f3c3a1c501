#include "engine/mixer.h"

namespace engine {

namespace {

constexpr float full = 32768;
constexpr float secondsToChange = 0.02f, secondsToFade = 0.01f, secondsForMusicToFade = 0.3f;
constexpr double secondsTogether = 0.05;  // sounds that begin so close to each other are heard as one

constexpr float loweredMusic = 0.56f;  // the volume of music while sounds in front play: 5 dB less
constexpr float secondsToLower = 0.12f, secondsToReturn = 0.7f;

// Leaves quiet samples as they are, and presses what is loud into the room that is left.
int16_t withinLimit(float sample) {
  constexpr float knee = 0.7f, room = 0.29f;
  const float size = std::abs(sample);
  if (size > knee) sample = std::copysign(knee + room * std::tanh((size - knee) / room), sample);
  return static_cast<int16_t>(std::lround(sample * (full - 1)));
}

float towards(float from, float to, float step) { return from + std::clamp(to - from, -step, step); }

}  // namespace

void Mixer::add(VoicePtr voice) {
  std::lock_guard lock(mutex_);
  // The same sound several times at once is played once, so that five houses that rise together are no louder
  // than one.
  const auto isEcho = [&](const VoicePtr& other) {
    return other->samples == voice->samples && !other->loop && !voice->loop && !other->ends &&
           std::abs(other->at - voice->at) < secondsTogether * rate;
  };
  if (const auto same = std::ranges::find_if(voices_, isEcho); same != voices_.end()) {
    (*same)->volume = std::max((*same)->volume, voice->volume);
    voice->over = true;
    return;
  }
  // A sound that begins in its middle would click, so it is faded in.
  voice->heard = voice->at > 0 ? 0 : voice->volume;
  voices_.push_back(std::move(voice));
}

void Mixer::setVolume(Voice& voice, float volume) {
  std::lock_guard lock(mutex_);
  voice.volume = volume;
}

void Mixer::stop(Voice& voice) {
  std::lock_guard lock(mutex_);
  voice.ends = true;
}

bool Mixer::waits() const {
  std::lock_guard lock(mutex_);
  return std::ranges::any_of(voices_, [](const VoicePtr& voice) { return !voice->samples->ready; });
}

void Mixer::addSamples(Voice& voice, std::vector<float>& sum) const {
  const std::vector<int16_t>& values = voice.samples->values;
  const size_t length = values.size() / 2;
  const float fade = voice.place == Place::back ? secondsForMusicToFade : secondsToFade;
  const float goal = voice.ends ? 0 : std::clamp(voice.volume, 0.f, 1.f);
  const float step = 1 / (static_cast<float>(rate) * (voice.ends ? fade : secondsToChange));
  for (size_t i = 0; i + 1 < sum.size(); i += 2) {
    if (voice.at >= static_cast<double>(length)) {
      if (!voice.loop || length == 0) {
        voice.over = true;
        return;
      }
      voice.at = std::fmod(voice.at, static_cast<double>(length));
    }
    voice.heard = towards(voice.heard, goal, step);
    const auto at = static_cast<size_t>(voice.at);
    const size_t next = at + 1 < length ? at + 1 : voice.loop ? 0 : at;
    const auto part = static_cast<float>(voice.at - static_cast<double>(at));
    for (size_t side = 0; side < 2; ++side) {
      const float here = values[2 * at + side], there = values[2 * next + side];
      sum[i + side] += (here + (there - here) * part) / full * voice.heard;
    }
    voice.at += voice.pitch;
  }
  if (voice.ends && voice.heard <= 0) voice.over = true;
}

void Mixer::mix(std::span<int16_t> out) {
  std::lock_guard lock(mutex_);
  sum_.assign(out.size(), 0);
  back_.assign(out.size(), 0);
  bool hasFront = false;
  for (const VoicePtr& voice : voices_) {
    if (!voice->samples->ready) {
      voice->over = voice->ends;
      continue;
    }
    hasFront |= voice->place == Place::front && voice->volume > 0 && !voice->ends;
    addSamples(*voice, voice->place == Place::back ? back_ : sum_);
  }
  std::erase_if(voices_, [](const VoicePtr& voice) { return voice->over; });

  const float goal = hasFront ? loweredMusic : 1;
  const float step =
      (1 - loweredMusic) / (static_cast<float>(rate) * (hasFront ? secondsToLower : secondsToReturn));
  for (size_t i = 0; i < out.size(); ++i) {
    if (i % 2 == 0) backVolume_ = towards(backVolume_, goal, step);
    out[i] = withinLimit(sum_[i] + back_[i] * backVolume_);
  }
}

}  // namespace engine
