// A moment: a player is on another block without a walk, and the block has not answered the visit yet.
#pragma once

#include <cstdint>

struct PiecePut {
  int64_t playerID;
  int32_t blockID, causeType;
  int64_t causePlayerId = -1;
};
