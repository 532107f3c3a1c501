// What a player hears during a test. It is mixed only when $PAVLEK_SOUND names a folder (tools/listen), in
// the game's own time, so that a busy machine changes nothing.
#pragma once

namespace listening {

void afterFrame(double seconds);
void afterTest();  // writes TEST.wav and tells how loud it is

}  // namespace listening
