// What the player can lose in a match of some kind: all but friendly matches take Vey from who loses them.
#pragma once

#include <cstdint>
#include <string>

std::string stakeOf(int32_t playType);    // the Vey that each player brings, such as "10M"
std::string stakeLine(int32_t playType);  // tells it, and whether league points are at stake, too
