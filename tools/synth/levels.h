// How loud a recording is heard, and how loud each kind is to be.
#pragma once

#include <string_view>

#include "synth/synth.h"

namespace synth {

struct Level {
  std::string_view name;
  float loudness;  // LUFS
  float peak;      // it stays below, even if it then is less loud
  bool whole;      // measured over the whole piece instead of its loudest 0.4 seconds
};

Level levelOf(std::string_view name);           // throws std::invalid_argument
double loudnessOf(const Recording& recording);  // LUFS, over the whole of it
Recording onPhone(Recording recording);         // whose speaker leaves out what lies below 500 Hz
void bringTo(const Level& level, Recording& recording);

}  // namespace synth
