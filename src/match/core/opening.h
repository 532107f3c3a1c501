// Moments of a new match on the game server.
#pragma once

struct OpeningDue {};   // the players are introduced; the server hears that loading is done after that
struct OpeningOver {};  // the board is free
