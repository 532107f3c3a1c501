// For the switches --match and --headless: a match against the computer, past the title and the lobby.
#pragma once

#include "engine/routine.h"

namespace devtools {

// Logs in as the guest with that key, unless somebody is logged in. False when the servers refuse.
engine::Task<bool> beLoggedIn(int64_t key);

// To be called when a match was begun without an account. Logs in at its end, if a server answers, so that
// the lobby has an account.
void logInAfterMatch();

// Tells the player when there is no server. With `playsAuto` the computer plays their seat as well.
void beginPracticeMatch(bool playsAuto = false);

}  // namespace devtools
