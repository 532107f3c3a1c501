// A tap counts for what the finger could have read there. Where it has just tapped,
// - the same button takes every tap: "+", "next", a list's arrows;
// - what has come there instead takes none for 0.4 s. If it has words, or lies on the board, a finger that taps on
//   hurriedly has to pause first;
// - so it has to on the same button, too, once a window has opened or closed, a server has answered, or a list has
//   moved up.
// Two steady taps a second are heard, and other places are free at once. So is a button that only goes on, once a
// hurried finger has left it the time to be read.
#pragma once

#include "engine/object.h"

namespace widget {

// On a button that neither costs nor decides anything, such as "OK" below a prize.
struct GoesOn : engine::Component {};

bool isUnread(engine::Vec2 pixels);  // a tap that begins there now doesn't count

// Something new has to be read, which the back key waits for as well. With `seconds`, steady taps do so, too.
void endTaps(double seconds = 0);
// The same button has its next price or row, and steady taps mean that. Who has tapped in vain meanwhile has to pause
// once it is there.
void endHurriedTaps();
bool hasAnswerCome();   // in this frame, for which the player has waited
bool isBackKeyMeant();  // when it is pressed
bool endedTyping();     // the last tap began beside a field in which somebody was typing

// For the events.
void noteEndOfTyping();
void noteClick(engine::Vec2 pixels, const struct Hit& clicked);
void watchLastClick();  // once a frame

}  // namespace widget
