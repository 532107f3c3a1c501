// The number of a room also decides its chance, so a match can be played again with the same dice.
#pragma once

#include <cstdint>

namespace servers {

struct RoomNumbers {
  int64_t last = 0;
};

}  // namespace servers
