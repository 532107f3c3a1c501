// Moments of what is shown on the board, for a map that puts something of its own in between.
#pragma once

#include <cstdint>
#include <string>

struct PlacementNears {  // a piece is about to be put on a block, or held back from it
  int32_t causeType;
};

struct PieceDeparts {  // it is about to leave for that block, and whatever goes with it has gone
  int32_t causeType;
  int64_t playerID;
  int32_t toBlockId;
};

struct PieceStops {  // it has walked or been put there; nobody waits
  int64_t playerID;
  int32_t blockId;
};

struct DoublesOverdone {  // bars come down on the piece, unless the map has shown it otherwise
  int64_t playerID;
  bool& isShown;
};

struct ColorCompleted {  // its alert comes next
  int32_t blockId;
  int64_t playerID;
  struct Alert {
    std::string toll;
    bool showsBuffs = true;  // of the block, after it
  } & alert;
};
