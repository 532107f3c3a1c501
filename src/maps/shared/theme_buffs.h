// What a block does when a buff of one of the theme maps comes onto it. The causes from 900001 are theirs, in
// a band for each. A row without steps shows nothing, whatever the plain rows say.
#pragma once

#include "match/buffs/buff_reactions.h"

std::span<const BuffReaction> themeReactions();
