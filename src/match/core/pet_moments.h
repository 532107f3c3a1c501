// Moments at which a player's pet leaves the board, or comes back because its owner stays. Once its owner has arrived,
// it comes back by itself.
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
