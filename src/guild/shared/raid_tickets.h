// Buying a ticket for the guild's raid.
#pragma once

#include <cstdint>

// Lets the player get ready for the raid of a boss. Who has no ticket is asked whether to buy one.
void enterRaid(int32_t bossId);
