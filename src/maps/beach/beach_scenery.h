// Frost lies over the beach while the player at this device looks for a city to freeze.
#pragma once

#include "match/core/theme.h"

class BeachScenery : public MatchTheme {
 public:
  enum State { off = -1, picking, picked };
  // When the hand's pick ends, `picking` becomes `picked` by itself, and three seconds later `off`.
  void SetBeachIceState(State state);

  void created() override;

 private:
  engine::Routine CancelBeachIceState();

  State state_ = off;
  engine::RoutineHandle thawing_;
};
