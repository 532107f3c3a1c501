#pragma once

#include "app/bundle_change.h"

// Shows the notice if there is one, unless it is open already or something holds it back. It comes again in the next
// scene until the player has confirmed it.
void ShowBundleChangePopup();
void releaseBundleNotice();  // allows the notice from now on, and shows one that has waited
