#include "match/core/trial_stats.h"

#include "match/core/ingame_main.h"

int64_t trialBalance(const ingame_main& main, const Player& player, TrialStat stat) {
  int64_t balance = player.GetTrialStatValue(stat.ownUp);
  for (const auto& other : main._players)
    if (!other->Bankruptcy && !main.IsSameTeam(other->PlayerID(), player.PlayerID()))
      balance -= other->GetTrialStatValue(stat.enemyDown);
  return balance;
}
