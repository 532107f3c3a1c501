// The match's own say in a press of the back key.
#pragma once

struct MatchBackKey {
  bool (*isHeld)() = nullptr;        // nothing is served now
  void (*closeChoices)() = nullptr;  // the stack is empty, and the overlays are about to be asked
};
inline constinit MatchBackKey matchBackKey;
