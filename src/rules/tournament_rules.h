// What a tournament means for the rest of the game.
#pragma once

namespace util {
bool IsTournamentApplicant();  // the player's next stage begins within ten minutes
}
