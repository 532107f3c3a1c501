#pragma once

#include <cstdint>

// How the friends' window is opened.
struct CommunityArg {
  enum class STATE : int32_t { NONE, ADMIN, RECOMMENDED, REQUESTED, SEARCH, RECOMMENDER };

  STATE State = STATE::NONE;     // which tab comes first, or the page about recommendations
  bool OpenRewardPopup = false;  // with the draw for gift points above it
};
