// Announces a prize of the event guide's games, under a title of its own.
#pragma once

#include "engine/routine.h"

struct REWARD_ITEM_INFO;

// Done when the player has pressed OK, or when the popup did not come up.
engine::Pending announcePrize(const std::string& title, const REWARD_ITEM_INFO& prize,
                              bool celebrates = false);
