#include "engine/audio.h"

#include "engine/assets.h"
#include "engine/audio_device.h"
#include "engine/world.h"

namespace engine {

namespace {

const ComponentClass<AudioSource> registered{"AudioSource"};

Mixer::VoicePtr send(const SoundPtr& sound, Mixer::Voice way) {
  AudioDevice* device = AudioDevice::current();
  if (device == nullptr) return nullptr;
  way.samples = device->samples(sound);
  auto voice = std::make_shared<Mixer::Voice>(std::move(way));
  device->mixer.add(voice);
  return voice;
}

void silence(const Mixer::VoicePtr& voice) {
  if (voice != nullptr && AudioDevice::current() != nullptr) AudioDevice::current()->mixer.stop(*voice);
}

}  // namespace

void AudioSource::setSound(SoundPtr sound) {
  if (sound == sound_) return;
  stop();
  sound_ = std::move(sound);
  length_ = sound_ == nullptr ? 0 : sound_->length();
}

void AudioSource::setVolume(float volume) {
  volume_ = volume;
  AudioDevice* device = AudioDevice::current();
  if (device == nullptr) return;
  if (voice_ != nullptr) device->mixer.setVolume(*voice_, volume);
  for (const Once& one : once_) device->mixer.setVolume(*one.voice, one.volume * volume);
}

bool AudioSource::playing() const { return playing_ && (looping_ || realTime() - start_ < length_); }

float AudioSource::time() const {
  if (!playing()) return held_;
  const double passed = realTime() - start_;
  return static_cast<float>(length_ > 0 ? std::fmod(passed, length_) : 0);
}

void AudioSource::setTime(float seconds) {
  const bool on = playing();
  hold(std::clamp(seconds, 0.f, length_));
  if (on) play();
}

void AudioSource::hold(float seconds) {
  held_ = seconds;
  playing_ = false;
  silence(std::exchange(voice_, nullptr));
}

void AudioSource::play() {
  if (sound_ == nullptr || !activeAndEnabled()) return;
  if (playing()) hold(0);
  playing_ = true;
  looping_ = loop;
  start_ = realTime() - held_;
  voice_ = send(
      sound_,
      {.at = std::exchange(held_, 0) * double{Mixer::rate}, .volume = volume_, .loop = loop, .place = place});
}

void AudioSource::pause() {
  if (playing()) hold(time());
}

void AudioSource::stop() {
  hold(0);
  for (const Once& one : std::exchange(once_, {})) silence(one.voice);
}

void AudioSource::playOnce(const SoundPtr& sound, float volume, float pitch, Mixer::Place place) {
  if (sound == nullptr || !activeAndEnabled()) return;
  std::erase_if(once_, [](const Once& one) { return one.voice.use_count() == 1; });  // the mixer let go of it
  if (auto voice = send(sound, {.volume = volume * volume_, .pitch = pitch, .place = place}))
    once_.push_back({std::move(voice), volume});
}

void AudioSource::fields(FieldVisitor& f) {
  f("sound", path);
  f("volume", volume_);
  f("loop", loop);
  f("playAutomatically", playAutomatically);
}

void AudioSource::fieldsChanged() {
  if (path != loaded_) {
    loaded_ = path;
    setSound(assets::sound(path));
  }
  setVolume(volume_);
}

void AudioSource::copied(const Component& original) {
  setSound(static_cast<const AudioSource&>(original).sound_);
}

void AudioSource::enabled() {
  if (playAutomatically) play();
}
void AudioSource::disabled() { stop(); }

}  // namespace engine
