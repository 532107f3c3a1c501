// The player's own character as a figure of the small games: "idle", "happy", "sad" and "walk" below its
// place.
#pragma once

#include "engine/object.h"

namespace guide {
void showHero(engine::Object& place);
void refreshMail();  // what was won lies in the mailbox
}  // namespace guide
