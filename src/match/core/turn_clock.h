// The clock of a turn: the player's panel shows it, and the dice control throws the dice when it has run out.
#pragma once

#include <cstdint>

class ingame_main;

int32_t turnSeconds(const ingame_main& main);  // 0: a turn may last for ever
// While a card or an imprint is shown. The server's own pauses come on top of that.
bool isClockHeld(const ingame_main& main);
