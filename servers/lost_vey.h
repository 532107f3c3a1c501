#pragma once

#include <cstdint>

struct CHANNEL_GRADE_INFO;

namespace servers {

class Player;

// What of a loss can be won back: all, if it has left too little for the next match and is worth a diamond.
int64_t recoverable(const Player& player, const CHANNEL_GRADE_INFO& channel, int64_t lost);

}  // namespace servers
