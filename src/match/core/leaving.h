#pragma once

// A moment: the player at this device gives the match up, or closes its result.
struct PlayerLeaves {};
