// The machine's sound, for as long as this lives. Without a device it stays silent.
#pragma once

#include <condition_variable>
#include <mutex>
#include <thread>

#include "engine/mixer.h"

namespace engine {

class AudioDevice {
 public:
  enum class Output { speakers, none };  // none: somebody else asks the mixer for what is heard
  explicit AudioDevice(Output output = Output::speakers);
  ~AudioDevice();
  static AudioDevice* current();  // none when there is nothing to be heard on

  Mixer mixer;
  // Decoded in the background, and kept while it sounds or was heard not long ago.
  std::shared_ptr<const Samples> samples(const SoundPtr& sound);

 private:
  bool openSpeakers();
  void decode(const std::stop_token& stop);
  void forgetOld();

  uint32_t speakers_ = 0;  // the device's number
  std::mutex mutex_;
  std::condition_variable_any more_;
  std::vector<std::pair<SoundPtr, std::shared_ptr<Samples>>> waiting_;
  std::vector<std::weak_ptr<const Sound>> used_;  // the latest at the end
  std::jthread decoder_;
};

}  // namespace engine
