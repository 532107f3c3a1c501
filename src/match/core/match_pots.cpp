#include "match/core/match_pots.h"

#include "match/core/ingame_main.h"
#include "net/messages/match_talk.h"

void MatchPots::AddBettingMoney(int64_t bettingMoney) {
  const int64_t room = std::numeric_limits<int64_t>::max() - TotalBettingMoney.get();
  if (bettingMoney >= 1) TotalBettingMoney = TotalBettingMoney.get() + std::min(bettingMoney, room);
}

namespace {

// Most scripts are only seen.
engine::Routine Deferred_GC_EFFECT_SCRIPT(ingame_main& main, P_GC_EFFECT_SCRIPT p) {
  if (p._effectType == Define::EFFECT_SCRIPT_TYPE::UPDATE_BETTING_VALUE)
    main.state<MatchPots>().AddBettingMoney(p.addValues[0]);
  co_return;
}
const MatchHandler effectScript{Deferred_GC_EFFECT_SCRIPT};

}  // namespace
