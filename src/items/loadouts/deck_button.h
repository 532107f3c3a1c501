// The player's decks by name, and a button for one of them or for a team.
#pragma once

#include "engine/object.h"

std::string deckName(int32_t index);
void tellDeck(int32_t index);  // tells the player that this deck is in use

// The button has a face for each state: locked, chosen, and neither. A template may lack some of them.
void showDeckButton(const engine::Object& button, bool isLocked, bool isChosen);
