// The way into the guild's raid, which costs a ticket.
#pragma once

#include <cstdint>

#include "rules/refusal.h"

Refusal whyNoRaid();  // outside of its time, or without a guild

// Lets the player get ready for the raid of a boss. Who has no ticket is asked whether to buy one.
void enterRaid(int32_t bossId);
