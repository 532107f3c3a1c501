// Plays scores written as text: short effects and music.
//
//   tempo 120                       steps are quarters of a beat: 4 * 120 in a minute
//   loop                            the end rings on into the beginning
//   instrument bell triangle volume=0.4 attack=0.005 decay=0.4 sustain=0.2 release=0.2
//   bell: c5 e5 g5:2 . c6+e6 c5>c6:3     a step each; ":2" two steps, "." a rest, "+" together, ">" gliding
//   bell x4: c5 . g5 .               the same four times
//
// An instrument's lines follow one another; instruments play together. Waves: sine, triangle, square, saw,
// noise.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace content {

constexpr int samplesPerSecond = 32000;

// -1 to 1. Throws Problem with "name:line: reason".
std::vector<float> playScore(std::string_view text, const std::string& name);
std::string wavFile(const std::vector<float>& samples);

}  // namespace content
