// An animation that the player watches before it goes on:
//
//   co_await playHeld(chest, "chest_open");       // nothing can be touched meanwhile
//   co_await playSkippable(card, "card_reveal");  // a tap anywhere, or the back key, brings it to its end
//
// A clip that is missing ends the wait at once. For other waits take an InputHold (app/input_hold.h).
#pragma once

#include "engine/object.h"

engine::Routine playHeld(engine::Ref<engine::Object> animated, std::string clip);

// Answers whether it was skipped; the clip's events all come in any case. With a `skipArea` only a tap on
// that skips, and it is shown only meanwhile.
engine::Task<bool> playSkippable(engine::Ref<engine::Object> animated, std::string clip,
                                 engine::Ref<engine::Object> skipArea = {});
