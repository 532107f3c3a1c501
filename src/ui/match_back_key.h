// How the match takes part when the back key is pressed.
#pragma once

struct MatchBackKey {
  bool (*isHeld)() = nullptr;         // true: the key does nothing now
  void (*closeChoices)() = nullptr;   // called when neither the chat nor the stack has taken the key
  void (*serveTutorial)() = nullptr;  // called instead while the match is a tutorial
};
inline constinit MatchBackKey matchBackKey;
