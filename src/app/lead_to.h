// For changes of scene that the game itself needs: a call to a match, a guild that the player is out of.
#pragma once

#include <cstdint>

#include "app/scene_kind.h"

// Whatever is open closes, for a change of scene would wait for it. A search for a match ends, or that match would
// begin elsewhere. The seat in a waiting room is given up first.
void leadTo(SceneKind scene);

bool isWaitingRoom(SceneKind scene);  // before a match among friends or of a contest
