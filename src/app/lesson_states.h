// How far the player has come with the lessons, as the server counts them.
#pragma once

#include <cstdint>
#include <string_view>

// A Define::TUTORIAL_STATE, to be changed where the server does not answer; none for an unknown lesson.
int32_t* lessonState(std::string_view name);
