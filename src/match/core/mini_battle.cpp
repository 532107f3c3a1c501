#include "match/core/mini_battle.h"

#include "data/records/rows_map.h"
#include "match/core/ingame_main.h"
#include "net/messages/match_mini_battles.h"

namespace {

engine::Pending pay(Player& from, Player& to, int64_t amount) {
  return from.MoveMoney(to, from.PlayMoney, to.PlayMoney, amount);
}

// The first of the list has hidden the coin, the others have guessed. What the first one wins arrives before
// they pay anybody after that.
engine::Routine settleGuesses(ingame_main& main, P_GC_MINI_BATTLE_RESULT p) {
  const auto& hidden = p.resultList[0];
  Player& examiner = main.ExpectPlayer(hidden._playerId);
  engine::Pending income;
  for (const auto& guess : std::span(p.resultList).subspan(1)) {
    if (guess._playerId == -1) continue;
    Player& opponent = main.ExpectPlayer(guess._playerId);
    if (guess._select != hidden._select) {
      income = pay(opponent, examiner, guess._amount);
    } else {
      co_await std::exchange(income, {});
      pay(examiner, opponent, guess._amount);
    }
  }
}

void settleHands(ingame_main& main, const P_GC_MINI_BATTLE_RESULT& p) {
  const auto &first = p.resultList[0], &second = p.resultList[1];
  if (first._select == second._select) return;
  Player &one = main.ExpectPlayer(first._playerId), &other = main.ExpectPlayer(second._playerId);
  if (handBeats(first._select, second._select))
    pay(other, one, second._amount);
  else
    pay(one, other, second._amount);
}

// The money of the penalty kick and of the cups comes in messages of its own.
engine::Routine Deferred_GC_MINI_BATTLE_RESULT(ingame_main& main, P_GC_MINI_BATTLE_RESULT p) {
  const int32_t kind = main._miniBattleSettingInfo->miniBattleType;
  if (kind == MINI_BATTLE_TYPE::MBT_GUESS_COIN) co_await settleGuesses(main, p);
  if (kind == MINI_BATTLE_TYPE::MBT_ROCK_SIZER_PAPER) settleHands(main, p);
}
const MatchHandler result{Deferred_GC_MINI_BATTLE_RESULT};

}  // namespace
