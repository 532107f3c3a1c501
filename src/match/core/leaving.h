// A moment: the player at this device gives the match up, or closes its result.
#pragma once

struct PlayerLeaves {};
