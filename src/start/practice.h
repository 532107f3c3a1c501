// A match against the computer from wherever the player is, logged in or not.
#pragma once

#include "engine/routine.h"

// As the guest with that key, unless somebody is logged in. False when the servers do not admit them.
engine::Task<bool> beLoggedIn(int64_t key);

// Tells the player when there is no server. With `playsAuto` the computer plays their seat as well.
void beginPracticeMatch(bool playsAuto = false);
