// The machine's sound, for as long as this lives. Without a device it stays silent.
#pragma once

#include <condition_variable>
#include <mutex>
#include <thread>

#include "engine/mixer.h"

namespace engine {

class AudioDevice {
 public:
  AudioDevice();
  ~AudioDevice();
  static AudioDevice* current();  // none when there is nothing to be heard on

  Mixer mixer;
  std::shared_ptr<const Samples> samples(const SoundPtr& sound);  // decoded in the background, once

 private:
  void decode(const std::stop_token& stop);

  bool open_ = false;
  std::mutex mutex_;
  std::condition_variable_any more_;
  std::vector<std::pair<SoundPtr, std::shared_ptr<Samples>>> waiting_;
  std::jthread decoder_;
};

}  // namespace engine
