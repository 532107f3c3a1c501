// The way back into a running match: the match lets go of what it was playing, connects again and shows a
// notice until the server's snapshot (snapshot.h) has taken its place.
#pragma once

// main.state<Rejoining>()
struct Rejoining {
  bool isAwaited = false;  // a snapshot; the notice is up meanwhile
  bool isSilent = false;   // what is put up meanwhile makes no sound
};
