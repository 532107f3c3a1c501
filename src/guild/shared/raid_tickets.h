// Buying a ticket for the guild's raid.
#pragma once

void offerRaidTicket();  // asks the player, and buys it
