// A theme's trait: its prison.
#pragma once

struct PrisonLook {
  // The bars, below the block. Where there are none, the bars before and behind the pieces are used.
  const char* object = "block_ani/INGAME_OBJECT_PRISON/ani";
  const char* prefix = "ingame_object_prison_";  // of the clips' names
  const char* lock = "lock";
  const char* lockAgain = "lock_up";   // when one of several prisoners leaves
  bool scalesPiece = false;            // a prisoner becomes as large as the block's mount
  bool unscalesAtFirstStep = false;    // and gets the old size back on the way out
  bool hasCages = false;               // the bars are one of several cages, of which one is shown
  bool hasFisher = false;              // somebody fishes there, and makes way for the bars
  const char* unlockEffect = nullptr;  // its place below the block
};
