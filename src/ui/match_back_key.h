// How the match takes part when the back key is pressed.
#pragma once

#include "engine/hook.h"

struct MatchBackKey {
  engine::Hook<bool()> isHeld;         // true: the key does nothing now
  engine::Hook<void()> closeChoices;   // called when neither the chat nor the stack has taken the key
  engine::Hook<void()> serveTutorial;  // called instead while the match is a tutorial
};
inline constinit MatchBackKey matchBackKey;
