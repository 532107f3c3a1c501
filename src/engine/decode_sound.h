// The one way from a sound's file to its samples. Each kind of file has its own decoder, chosen by the file's
// head; none of them looks for another kind, and none goes on past its budget.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace engine {

struct SoundBudget {
  double length;   // in seconds; what is longer is cut there
  double seconds;  // of the processor's time
};
constexpr SoundBudget gameSounds{10 * 60, 20};

// The samples of a WAV or Vorbis file as the mixer plays them: left and right in turn, at its rate. Empty when
// they can't be had. `problem` says why, and also why only the beginning is there.
std::vector<int16_t> decodeSound(std::span<const uint8_t> file, const SoundBudget& budget,
                                 std::string* problem = nullptr);

}  // namespace engine
