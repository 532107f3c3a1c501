#pragma once

#include <cstdint>

// How the friends' window is opened.
struct CommunityArg {
  enum class STATE : int32_t { NONE, ADMIN, RECOMMENDED, REQUESTED, SEARCH, RECOMMENDER };

  // RECOMMENDED begins with that tab, and RECOMMENDER with the page about recommendations. All others begin with
  // the friends.
  STATE State = STATE::NONE;
  bool OpenRewardPopup = false;  // with the draw for gift points above it
};
