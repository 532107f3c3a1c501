// Plays scores written as text: effects, voices and music.
//
//   tempo 120                     steps are quarters of a beat: 4 * 120 in a minute
//   bell: c5 e5 g5:2 . c6+e6      a step each; ":2" two steps, "." a rest, "+" together
//   bell x4: c5!:2 bb4>c5:2       the same four times; "!" stressed, ">" gliding, "bb4" b flat
//
// An instrument's lines follow one another; instruments play together. A longer piece tells its harmony
// first, and instruments take their notes from it:
//
//   chords x2: F Dm Bb:8 C7/E:8   a chord lasts a bar, or as many steps as it says
//   harp x8: 1 2 3 4              the chord's notes from the instrument's `low` upwards, so that the hand
//                                 hardly moves when the chord changes
//   bass x8: I:6 V:2              the chord's lowest note, and III, V, VII, VIII above that
//   strings on: 1+2+3:~           "on" until the chords end, "~" as long as each of them lasts
//   (tune): a5:6 c6:2 f6:8        a phrase, of chords too; "flute: (tune) (tune)" plays it
//
// Above the notes may stand:
//
//   loop                          the end rings on into the beginning
//   bar 12                        so many steps make a bar; otherwise 16 do
//   level reward                  how loud it becomes, see levels.cpp
//   swing 0.3                     the second half of each beat comes late, by up to 1
//   hurry 1.2                     all is played that much faster
//   raise -2                      what follows sounds two semitones lower; it may change between the notes
//   with sea                      reads the instruments and phrases that scores share in "sea"
//   instrument bell fm volume=0.3 decay=0.8
//
// "instruments" is read before every score. What a score says again of an instrument holds for all its notes.
// Lines that begin with "#" are comments, and "|" only helps the eye.
// Waves: sine, triangle, square, saw, noise (its pitch is how bright it is), fm (bells and mallets), pluck
// (strings), voice (each note a syllable). The settings and what they mean are in instrument.h.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace synth {

constexpr int samplesPerSecond = 44100;  // as the game's mixer has it, so that it needn't convert anything

struct Recording {
  std::vector<float> left, right;  // -1 to 1
  bool loops = false;
  std::map<std::string, std::string> comments;  // LEVEL, and of a loop BAR: the seconds that one takes
};

// Answers the text that scores share under that name ("sea", "instruments"). Empty when there is none.
using Shared = std::function<std::string(std::string_view name)>;

// Throws std::runtime_error with "name:line: reason".
Recording playScore(std::string_view text, const std::string& name, const Shared& shared = {});

constexpr float simpleSounds = -0.1f;  // the lowest quality is enough for what scores play
std::string vorbisFile(const Recording& recording, float quality = simpleSounds);

}  // namespace synth
