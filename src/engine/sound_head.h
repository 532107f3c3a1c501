// What a sound's file tells of itself, before anything of it is decoded.
#pragma once

#include <cstdint>
#include <span>

namespace engine {

struct SoundHead {
  enum class Kind { unknown, wave, vorbis } kind = Kind::unknown;
  uint32_t rate = 0;
  int channels = 0;
  double length = 0;                // in seconds; a Vorbis file may claim any
  std::span<const uint8_t> data{};  // of a WAV: its samples, of 16 bits
};

// Unknown as well when the head is damaged, or the samples are of another form.
SoundHead soundHead(std::span<const uint8_t> file);

}  // namespace engine
