/*
 * Sums the trial buffs of a player and their opponents: 30 of their own against 10 and 25 gives
 * -5, as nothing stops the balance at zero.
 */
#include "match/core/trial_stats.h"

#include "match/core/players_on.h"

int64_t trialBalance(const ingame_main& main, const Player& player, TrialStat stat) {
  int64_t balance = player.GetTrialStatValue(stat.ownUp);
  for (const auto& opponent : opponentsOf(main, player.PlayerID()))
    balance -= opponent->GetTrialStatValue(stat.enemyDown);
  return balance;
}
