// The match's own say in a press of the back key.
#pragma once

struct MatchBackKey {
  bool (*isHeld)() = nullptr;        // nothing is served now
  void (*closeChoices)() = nullptr;  // the stack is empty, and the overlays have been asked
  void (*inTutorial)() = nullptr;    // in their place, while the match is a lesson
};
inline constinit MatchBackKey matchBackKey;
