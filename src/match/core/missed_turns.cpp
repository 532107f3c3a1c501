#include "match/core/missed_turns.h"

#include "match/core/ingame_main.h"
#include "net/messages/match_turn.h"

HeardTurn HeardTurn::of(const ingame_main& main, const P_GC_GIVE_TURN& p) {
  return {p.remainedCycle, main.ExpectPlayer(p.toId).OrderNum};
}

bool isToldAnew(const ingame_main& main) { return main._currentTurnUserId == -1; }

int32_t missedTurns(const ingame_main& main, HeardTurn last, HeardTurn next, const Player& player) {
  const bool wasAway = isToldAnew(main);  // a turn that is passed over is not missed
  if (!wasAway || last.round == -1 || player.Bankruptcy) return 0;
  const int32_t rounds = last.round - next.round;
  return std::max(rounds + (player.OrderNum > last.order) - (player.OrderNum >= next.order), 0);
}

int32_t missedTurns(const ingame_main& main, HeardTurn& heard, const P_GC_GIVE_TURN& next) {
  const HeardTurn now = HeardTurn::of(main, next), last = std::exchange(heard, now);
  int32_t missed = 0;
  for (const auto& player : main._players) missed += missedTurns(main, last, now, *player);
  return missed;
}
