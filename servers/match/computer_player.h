// Plays empty seats, and for those who have asked for it or do not answer. It decides as somebody would who
// counts a little.
#pragma once

namespace servers {

class CardRules;

// Makes the decision that the rules wait for, for whoever has the turn.
void decideAsComputer(CardRules& rules);

}  // namespace servers
