// The sounds of steps and dice. They vary, because players hear them all the time.
#pragma once

#include <cstdint>
#include <string>

// The sound of a piece that comes to its next block. The twelve steps before the last one rise, those before
// them stay on one note, and the last one has a sound of its own.
void playStep(int32_t stepsLeft);

// The voice that calls what the dice show, and that counts down to a match.
inline std::string voiceCalling(const std::string& what) { return "Sound/Voice_Ingame_Dice_" + what; }

constexpr int bounceSounds = 4;  // of each dice: the name of its sound is followed by 0 to 3

// The sound of a die that hits the ground. Each bounce is softer than the one before, and all dice but the
// first (`die` 0) are softer than that.
void playBounce(const std::string& sound, int bouncesBefore, int die = 0);
