// What comes under a finger right where it has clicked can't be clicked at first: that was meant for what lay
// there before, and might pay for what lies there now. Where a list has moved, the finger has to pause first, too.
#pragma once

#include "engine/object.h"

namespace widget {

bool hasJustCome(engine::Vec2 pixels);

// What comes next isn't meant by a finger that goes on tapping, until it has paused; nor by one that taps the same
// place within the seconds, as where a button's next price follows a slow answer. Other places are free at once.
// The back key has to pause as well.
void endTaps(double seconds = 0);
// The same button has its next price, or the next row has moved up. Who taps on steadily, twice a second, means
// that, however long the answer took; who has tapped in vain meanwhile has to pause once it is there.
void endHurriedTaps();
bool isBackKeyMeant();  // when it is pressed

// For the events.
void noteClick(engine::Vec2 pixels, const engine::Ref<engine::Object>& object);
void watchLastClick();  // once a frame

}  // namespace widget
