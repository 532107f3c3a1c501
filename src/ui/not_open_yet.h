// What the player hears when they ask for a screen or a popup that this build does not have.
#pragma once

#include "ui/popup_info.h"

void tellNotOpenYet();

// Opens a popup that the player asked for some time ago, and says so when it is missing. PopupManager says
// that only in the frame of a tap, because other popups come without having been asked for.
void showAskedPopup(PopupInfo info);
