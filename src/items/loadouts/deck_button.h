// A button for one of the player's decks or teams.
#pragma once

#include "engine/object.h"

// The button has a face for each state: locked, chosen, and neither. A template may lack some of them.
void showDeckButton(const engine::Object& button, bool isLocked, bool isChosen);
