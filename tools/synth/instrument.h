// An instrument, and how one of its notes sounds.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace synth {

enum class Wave { sine, triangle, square, saw, noise, fm, pluck, voice };

struct Instrument {
  Wave wave = Wave::sine;
  float volume = 0.3f;
  float attack = 0.005f, decay = 0.2f, release = 0.1f;  // seconds
  float sustain = 0.5f;  // the part of the volume that stays while the note is held
  float vibrato = 0;     // percent of the pitch
  float detune = 0;      // cents: the left side is that much lower than the note, the right side higher
  float pan = 0;         // from -1, left, to 1
  float echo = 0;        // how much of it comes back after 180 ms, now left, now right
  float room = 0;        // how much of it fills the room
  // Hz: what is higher is softer, and the more so the quieter the note gets; of a plucked string only as it
  // begins; 0: nothing
  float cutoff = 0;
  float lowcut = 0;           // Hz: what is lower is softer; 0: nothing
  float ratio = 2;            // fm: of the tone that colours it; whole numbers for mallets, others for bells
  float depth = 1.5f;         // fm: how bright it begins
  float formant = 1;          // voice: how much higher all vowels sound; above 1 as from a smaller head
  float low = 60;             // a key, like c4: where the notes of chords begin
  std::string vowels = "ao";  // voice: one for each syllable in turn
};

struct Note {
  const Instrument* instrument = nullptr;
  float from = 0, to = 0;       // Hz
  float start = 0, length = 0;  // seconds
  float stress = 1;
  int number = 0;  // among those of its instrument
};

// `seed` makes each noise another one.
std::vector<float> soundOf(const Note& note, float cents, uint32_t seed);

}  // namespace synth
