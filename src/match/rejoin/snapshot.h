// The server's snapshot of a running match, for who comes back into it or begins to watch. It is written into
// the model in place of all that was known, and the match is shown anew.
#pragma once

class ingame_main;
struct P_GC_CONTINUE_DATA_INFO;

// A moment: the match has been shown anew, and no later message is played yet. A theme brings back here what
// only it knows of.
struct MatchRestored {
  const P_GC_CONTINUE_DATA_INFO& snapshot;
  // A team tag match is watched at the game server: no substitutes are seen, and pets only after a move.
  bool isDirectObserver;
};
struct RestoredMatchSounds {};  // the moment after that: what is heard from now on is the match again
struct BackInMatch {};          // and then the player is told

// A snapshot does not say whose turn it is, so it is nobody's until the next one is given.
void forgetTurn(ingame_main& main);
