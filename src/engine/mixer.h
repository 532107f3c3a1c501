// Adds up what sounds at the moment. The device asks for it on a thread of its own.
#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

#include "engine/sound.h"

namespace engine {

// What a sound's file becomes: left and right samples in turn, at the mixer's rate.
struct Samples {
  std::vector<int16_t> values;
  std::atomic<bool> ready = false;
};

// Nothing clicks: volumes change within a moment, and what is stopped fades. What comes out stays below the
// limit, however much sounds at once.
class Mixer {
 public:
  static constexpr int rate = 44100;

  enum class Place {
    middle,
    back,   // music: quieter while something is in front
    front,  // sounds that must be heard over the music
  };

  // One sound that is being played.
  struct Voice {
    std::shared_ptr<const Samples> samples = nullptr;  // playing begins once they are ready
    double at = 0;                                     // in samples of one side
    float volume = 1;
    bool loop = false;
    float pitch = 1;  // 2: an octave higher, and over in half the time
    Place place = Place::middle;
    bool ends = false;  // fades out, and is then over
    bool over = false;  // the mixer has let go of it
    float heard = -1;   // the volume that it has reached
  };
  using VoicePtr = std::shared_ptr<Voice>;

  void add(VoicePtr voice);
  void setVolume(Voice& voice, float volume);
  void stop(Voice& voice);
  void mix(std::span<int16_t> out);
  bool waits() const;  // whether the samples of a voice are not ready yet

 private:
  void addSamples(Voice& voice, std::vector<float>& sum) const;

  mutable std::mutex mutex_;
  std::vector<VoicePtr> voices_;
  std::vector<float> sum_, back_;
  float backVolume_ = 1;
};

}  // namespace engine
