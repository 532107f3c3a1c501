// A landmark that a player has put on a block outside the match takes the place of the ordinary one when
// their city there reaches its highest grade. `_enhancedLandmarkInfo` has the blocks on which one is wanted.
#pragma once

#include <cstdint>

// A moment: the landmark is to be built. Over when it stands, or at once while it is being built already.
struct EnhancedLandmarkDue {
  int64_t playerId;
  int32_t blockId;
};

// A moment: a build that waits or runs is given up.
struct EnhancedLandmarkStopped {
  int64_t playerId;
  int32_t blockId;
};
