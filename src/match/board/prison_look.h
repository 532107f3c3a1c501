// A theme's trait: its prison.
#pragma once

struct PrisonLook {
  const char* object = "block_ani/INGAME_OBJECT_PRISON/ani";  // below the block; else a front and a back
  const char* prefix = "ingame_object_prison_";               // of its clips
  const char* lock = "lock";
  const char* lockAgain = "lock_up";   // for those who stay when somebody leaves
  bool scalesPiece = false;            // to the block's mount
  bool unscalesAtFirstStep = false;    // and back, as it walks out
  bool hasCages = false;               // several, of which one is shown
  bool hasFisher = false;              // who makes way for the bars
  const char* unlockEffect = nullptr;  // below the block
};
