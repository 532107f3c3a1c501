// Players' clients write the shared statuses themselves, and what follows in the match waits until one was shown.
// They have it wait for a few seconds a turn; after that, whatever takes time is left out.
//
//   main.notes<StatusPatience>()
#pragma once

#include "engine/routine.h"

class StatusPatience {
 public:
  bool isLeft(int64_t playerId) const;
  engine::Routine wait(int64_t playerId, engine::Pending shown);
  void beginTurn() { heldUp_.clear(); }

 private:
  std::map<int64_t, float> heldUp_;  // seconds of this turn, by player
};
