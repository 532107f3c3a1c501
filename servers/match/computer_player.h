// The computer plays on empty seats, and for players who have asked for it or do not answer. It weighs prices
// against what they bring, but does not think ahead.
#pragma once

#include "data/records/user_account.h"

namespace servers {

class CardRules;

// `player.state<AutoPlay>()`: what it may do for somebody.
struct AutoPlay {
  USER_AUTOPLAY_OPTION may = {.autoBuyout = true, .autoLoan = true, .autoSkill = true, .autoPrison = true};
};
constexpr USER_AUTOPLAY_OPTION everything{true, true, true, true, true};

// Whether a card of who has the turn works on a high building, or leads to the last city of a colour group.
bool isWorthPlaying(const CardRules& rules, size_t index);

// Makes the decision that the rules wait for, for whoever has the turn.
void decideAsComputer(CardRules& rules, const USER_AUTOPLAY_OPTION& may = everything);

}  // namespace servers
