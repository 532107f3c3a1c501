// Toasts of different kinds share the upper edge of the screen.
#pragma once

#include "widgets/root.h"
#include "widgets/widget.h"

// Places a toast that is about to show: where its anchor hangs, or below the toasts that already fill that
// place. `plate` is what it is written on, and its height the room that it takes for as long as it is shown.
// Call it after the toast has become active.
void placeAmongToasts(widget::Anchor& toast, const widget::Widget& plate);
