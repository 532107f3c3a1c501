// What a player hears during a test. It is mixed only when $PAVLEK_SOUND names a folder (tools/listen), in
// the game's own time, so that a busy machine changes nothing.
#pragma once

namespace listening {

struct Loudness {
  double highest = 0;             // dB
  size_t atLimit = 0;             // samples
  double whole = 0, onPhone = 0;  // LUFS
};

void afterFrame(double seconds);
Loudness soFar();  // in this test
void afterTest();  // writes TEST.wav

}  // namespace listening
