#pragma once

#include <cstdint>

// The dice of the lesson about dice. They and their dust can't be had in any other way.
constexpr int32_t lessonDice = 500;
