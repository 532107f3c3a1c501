// Loses the reply to one request of a test. The rest of the test then gives way to the same questions for
// all: is the player told, do they get back in, and does the game own what the servers say?
// `tools/cut-everything` goes through all kinds of requests with it.
//
//   PAVLEK_CUT="P_CG_BUY_ITEM"               the connection breaks after the first one
//   PAVLEK_CUT="P_CG_PET_LIST refused"       it is refused for ten seconds, and the connection holds
//   PAVLEK_CUT="/friend/GetRankList 500"     a web request fails: 500, silence or nonsense
//   PAVLEK_CUT="login P_CG_SERVER_TIME"      the first one before the lobby
//   PAVLEK_REQUESTS=FILE                     notes which test sends what, and when; "KIND refused" for what is
//                                            sent again where it is refused
#pragma once

#include "testing/playing.h"

namespace interruption {

void begin();  // somebody plays
void end();
// To be called after each frame. Ends the test, as skipped, once the questions are answered.
void afterFrame(Playing& game);

inline constexpr const char* accessToken = "test player";  // of the test player's account

// A game that began at the lobby has no platform to buy at, or to log in with again.
void signInAtPlatform(Playing& game);

}  // namespace interruption
