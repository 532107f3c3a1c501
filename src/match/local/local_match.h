// Matches on this device, for two people who share it.
#pragma once

#include "app/room_state.h"

void beginLocalMatch();                         // between "player 1" and "player 2"
void beginLocalMatch(const LocalMatch& match);  // between those whom it names
