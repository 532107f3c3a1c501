// Moments at which a player's pet leaves the board. It comes back by itself once its owner has arrived.
#pragma once

#include <cstdint>

// Its owner is about to walk or to be put elsewhere.
struct PetOwnerLeaves {
  int64_t playerID;
};
// Its owner was to be put elsewhere and was held back.
struct PetOwnerStays {
  int64_t playerID;
};
// A tame is about to take its place; waited for.
struct PetMakesWay {
  int64_t playerID;
};
