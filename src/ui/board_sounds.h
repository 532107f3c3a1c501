// What is heard all the time on a board, and never twice the same.
#pragma once

#include <cstdint>
#include <string>

// The sound of a piece that comes to its next block. Each step is a tone above the one before, and the last
// one lands.
void playStep(int32_t stepsLeft);

// A die hits the ground, for the first time with `before` 0. All dice but the first are softer.
void playBounce(const std::string& sound, int before, int die = 0);
