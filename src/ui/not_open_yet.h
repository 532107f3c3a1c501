// What the player hears when they ask for a screen or a popup that this build does not have.
#pragma once

#include "ui/popup_info.h"

void tellNotOpenYet();

// A popup that is missing says so by itself in the frame of a tap, and keeps silent otherwise, because the
// player did not ask for it. This is for one that they did ask for, some time ago.
void showAskedPopup(PopupInfo info);
