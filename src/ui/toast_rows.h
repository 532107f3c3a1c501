// Toasts of different kinds share the upper edge of the screen.
#pragma once

#include "widgets/root.h"

// Places a toast that is about to show: at the edge, or below the toasts that already hang there. Call it
// after the toast has become active.
void placeAmongToasts(widget::Anchor& toast);
