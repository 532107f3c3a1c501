#include "engine/audio_device.h"

#include <SDL.h>

#include "engine/decode_sound.h"
#include "engine/log.h"

namespace engine {

namespace {
AudioDevice* device = nullptr;
}  // namespace

AudioDevice* AudioDevice::current() { return device; }

AudioDevice::AudioDevice(Output output) {
  if (output == Output::speakers && !openSpeakers()) {
    log(std::string("no sound: ") + SDL_GetError());
    return;
  }
  device = this;
  decoder_ = std::jthread([this](const std::stop_token& stop) { decode(stop); });
}

bool AudioDevice::openSpeakers() {
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
  SDL_AudioSpec wanted{};
  wanted.freq = Mixer::rate;
  wanted.format = AUDIO_S16SYS;
  wanted.channels = 2;
  wanted.samples = 2048;
  wanted.userdata = &mixer;
  wanted.callback = [](void* mixer, Uint8* out, int bytes) {
    static_cast<Mixer*>(mixer)->mix({reinterpret_cast<int16_t*>(out), static_cast<size_t>(bytes) / 2});
  };
  speakers_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
  if (speakers_ == 0) {
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return false;
  }
  SDL_PauseAudioDevice(speakers_, 0);
  return true;
}

AudioDevice::~AudioDevice() {
  if (device == this) device = nullptr;
  if (speakers_ == 0) return;
  SDL_CloseAudioDevice(speakers_);
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

std::shared_ptr<const Samples> AudioDevice::samples(const SoundPtr& sound) {
  std::erase_if(used_, [&](const auto& one) { return one.expired() || one.lock() == sound; });
  used_.push_back(sound);
  if (sound->decoded != nullptr) return std::static_pointer_cast<Samples>(sound->decoded);
  forgetOld();
  auto made = std::make_shared<Samples>();
  sound->decoded = made;
  std::lock_guard lock(mutex_);
  waiting_.emplace_back(sound, made);
  more_.notify_one();
  return made;
}

// All music and effects together take five times as much.
void AudioDevice::forgetOld() {
  constexpr size_t most = 64 << 20;
  size_t held = 0;
  for (size_t i = used_.size(); i > 0; --i) {
    const SoundPtr sound = used_[i - 1].lock();
    const auto samples = sound ? std::static_pointer_cast<Samples>(sound->decoded) : nullptr;
    if (samples == nullptr || !samples->ready) continue;
    held += samples->values.size() * sizeof(int16_t);
    const bool sounds = samples.use_count() > 2;  // held by more than the sound and this function
    if (held > most && !sounds) sound->decoded.reset();
  }
}

void AudioDevice::decode(const std::stop_token& stop) {
  constexpr size_t most = 512 << 20;  // a small template can play a hundred long sounds of silence at once
  std::vector<std::weak_ptr<const Samples>> made;
  std::unique_lock lock(mutex_);
  while (more_.wait(lock, stop, [this] { return !waiting_.empty(); }) && !stop.stop_requested()) {
    const auto [sound, samples] = waiting_.front();
    waiting_.erase(waiting_.begin());
    lock.unlock();
    size_t held = 0;
    std::erase_if(made, [&](const auto& one) {
      const auto earlier = one.lock();
      if (earlier) held += earlier->values.size() * sizeof(int16_t);
      return !earlier;
    });
    std::string problem = "too many long sounds are played at once";
    if (held < most) {
      problem.clear();
      samples->values = decodeSound(sound->file, gameSounds, &problem);
      made.push_back(samples);
    }
    if (!problem.empty()) logErrorOnce("sound " + sound->name + ": " + problem);
    samples->ready = true;
    lock.lock();
  }
}

}  // namespace engine
