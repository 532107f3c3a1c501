// What a score's text says, ready to be played.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "synth/instrument.h"
#include "synth/levels.h"
#include "synth/synth.h"

namespace synth {

struct Score {
  std::map<std::string, Instrument> instruments;
  std::vector<Note> notes;
  float length = 0;  // in seconds, without the sound that lingers on after the end
  bool loops = false;
  float bar = 0;  // the length of a bar in seconds
  Level level = levelOf("effect");
};

Score readScore(std::string_view text, const std::string& name, const Shared& shared);

// Gives a recording the level, loop and bar of the score. Answers by how much it got louder.
float fit(const Score& score, Recording& recording);

}  // namespace synth
