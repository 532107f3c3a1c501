// For the switches --match and --headless: a match against the computer, past the title and the lobby.
#pragma once

#include "engine/routine.h"

namespace devtools {

// As the guest with that key, unless somebody is logged in. False when the servers do not admit them.
engine::Task<bool> beLoggedIn(int64_t key);

// For a match that was begun without an account: its end leads to a lobby that has one, if a server answers.
void logInAfterMatch();

// Tells the player when there is no server. With `playsAuto` the computer plays their seat as well.
void beginPracticeMatch(bool playsAuto = false);

}  // namespace devtools
