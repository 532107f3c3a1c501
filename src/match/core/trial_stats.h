// The buffs of the trial mode that raise an ability of a player's items, or lower that of their opponents.
#pragma once

#include <cstdint>

class Player;
class ingame_main;

struct TrialStat {  // the categories of both kinds, for one ability
  int32_t ownUp, enemyDown;
};

// What the player's own buffs add, less what those of the opponents who still play take.
int64_t trialBalance(const ingame_main& main, const Player& player, TrialStat stat);
