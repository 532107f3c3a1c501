// The gambler season: levels of their own, and three rankings.
#pragma once

#include "data/records/account_progress.h"

namespace servers {

class Player;

USER_GAMBLER_INFO gamblerOf(Player& player);
void tellGambler(Player& player);

// Books season experience. The rewards of new levels come by mail.
void gainSeasonExperience(Player& player, int64_t exp);

// A match that is no free one, for the streak and the Vey won.
void countSeasonMatch(Player& player, bool isWon, int64_t vey);

// What the player's level in the season adds to the experience of a match, in percent.
int32_t experienceBonusOf(Player& player);

}  // namespace servers
