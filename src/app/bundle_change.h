// The content has a new version, for which the game has to begin anew. The player is told so, but not in the
// middle of a match, of the search for one or of a draw, which hold the notice back.
#pragma once

#include "core/game_state.h"

struct BundleChange {
  bool _isChangedBundle = false;  // the player has yet to hear of it
  bool _isIgnoreChangedBundle = false;
  std::string _changeBundlePopupMsg;
};
inline BundleChange& bundleChange() { return gameState<BundleChange>(); }

inline void holdBundleNotice() { bundleChange()._isIgnoreChangedBundle = true; }
