// How a match ends for the player at this device.
#pragma once

#include "app/lobby_state.h"

class ingame_main;

// --- moments

// The player gives the match up, or closes its result.
struct PlayerLeaves {};
struct ResultShown {};  // the player may stay there for long
struct MayNotLeave {};  // the server has refused it, and the match goes on

// It is over for the player, who hears of it as soon as the server says so: by its end, or because they have left.
// What came before is still shown, but asks for nothing any more. From then on `_isGameEnd` is set.
struct OverForPlayer {};
void endForPlayer(ingame_main& main);

// --- states

// Whether the player has left in the way that keeps their league points.
struct ShieldAsked {
  bool isAsked = false;
};

// The player has left for another match.
struct NextMatch {
  std::optional<QuickMatch> asked;
};

// Players who were equally rich at the end have drawn cards, and the highest has won.
struct TieDrawn {
  bool isDecided = false;
};
