// How loud a recording is heard, and how loud each kind is to be.
#pragma once

#include <string_view>

#include "synth/synth.h"

namespace synth {

struct Level {
  std::string_view name;
  float loudness;  // LUFS
  float peak;      // the highest sample, even if the recording is less loud for it
  bool isOfWhole;  // the loudness is that of the whole piece, else that of its loudest 0.4 seconds
};

Level levelOf(std::string_view name);           // throws std::invalid_argument
double loudnessOf(const Recording& recording);  // LUFS, of the whole piece
Recording onPhone(Recording recording);         // as a phone plays it, without what lies below 500 Hz
float bringTo(const Level& level, Recording& recording);  // answers by how much it got louder

}  // namespace synth
