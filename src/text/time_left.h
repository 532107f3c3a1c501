// How much time is left, and until when.
#pragma once

#include <cstdint>
#include <string>

namespace text {

// "... left": in days while more than one is left, else by a clock.
std::string timeLeft(int64_t seconds);             // 01:02:03
std::string timeLeftToTheMinute(int64_t seconds);  // 01:02

std::string timeLeftByClock(int64_t seconds);  // only 01:02:03, however long it is

std::string localClock(int64_t time);  // what the player's own clock shows then: "18:00"

}  // namespace text
