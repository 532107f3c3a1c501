#include "engine/audio_device.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include "engine/log.h"
#include "engine/longest_sound.h"

namespace engine {

namespace {
AudioDevice* device = nullptr;
constexpr int mostMinutes = 30;
}  // namespace

AudioDevice* AudioDevice::current() { return device; }

AudioDevice::AudioDevice() {
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) {
    log(std::string("no sound: ") + SDL_GetError());
    return;
  }
  if (Mix_OpenAudioDevice(Mixer::rate, AUDIO_S16SYS, 2, 2048, nullptr, 0) != 0) {
    log(std::string("no sound: ") + SDL_GetError());
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return;
  }
  open_ = true;
  device = this;
  decoder_ = std::jthread([this](const std::stop_token& stop) { decode(stop); });
  Mix_HookMusic(
      [](void* mixer, Uint8* out, int bytes) {
        static_cast<Mixer*>(mixer)->mix({reinterpret_cast<int16_t*>(out), static_cast<size_t>(bytes) / 2});
      },
      &mixer);
}

AudioDevice::~AudioDevice() {
  if (!open_) return;
  device = nullptr;
  Mix_HookMusic(nullptr, nullptr);
  decoder_ = {};  // waits for the thread, which decodes with the library that is closed next
  Mix_CloseAudio();
  Mix_Quit();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

std::shared_ptr<const Samples> AudioDevice::samples(const SoundPtr& sound) {
  if (sound->decoded != nullptr) return std::static_pointer_cast<Samples>(sound->decoded);
  auto made = std::make_shared<Samples>();
  sound->decoded = made;
  std::lock_guard lock(mutex_);
  waiting_.emplace_back(sound, made);
  more_.notify_one();
  return made;
}

void AudioDevice::decode(const std::stop_token& stop) {
  std::unique_lock lock(mutex_);
  while (more_.wait(lock, stop, [this] { return !waiting_.empty(); }) && !stop.stop_requested()) {
    const auto [sound, samples] = waiting_.front();
    waiting_.erase(waiting_.begin());
    lock.unlock();
    SDL_RWops* file = SDL_RWFromConstMem(sound->file.data(), static_cast<int>(sound->file.size()));
    if (longestTime(*sound) > mostMinutes * 60) {
      SDL_RWclose(file);
      logErrorOnce("sound " + sound->name + ": longer than " + std::to_string(mostMinutes) + " minutes");
    } else if (Mix_Chunk* chunk = Mix_LoadWAV_RW(file, 1)) {
      const auto* first = reinterpret_cast<const int16_t*>(chunk->abuf);
      samples->values.assign(first, first + chunk->alen / 2);
      Mix_FreeChunk(chunk);
    } else {
      logErrorOnce("sound " + sound->name + ": " + Mix_GetError());
    }
    samples->ready = true;
    lock.lock();
  }
  SDL_TLSCleanup();
}

}  // namespace engine
