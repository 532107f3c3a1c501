#pragma once

#include "net/messages/match_landmarks.h"
#include "servers/match/recording.h"

namespace servers {

// The players' own landmarks that stand now, for who comes in the middle: no snapshot has them.
std::vector<P_GC_ENHANCED_LANDMARK_BUILD> standingLandmarks(const Recording& recording);

}  // namespace servers
