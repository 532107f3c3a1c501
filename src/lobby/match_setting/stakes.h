// What the player can lose in a match of some kind: all but friendly matches take Vey from who loses them.
#pragma once

#include <string>

#include "data/records/kinds.h"

std::string stakeOf(PlayKind playType);    // the Vey that each player brings, such as "10M"
std::string stakeLine(PlayKind playType);  // tells it, and whether league points are at stake, too
