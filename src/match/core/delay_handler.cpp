// A pause that the server puts between its messages.
#include "match/core/ingame_main.h"
#include "net/messages/match_turn.h"

namespace {

engine::Routine Deferred_GC_DELAY_TIME(ingame_main&, P_GC_DELAY_TIME p) {
  constexpr double longest = 60;  // seconds; no match is held up for ever
  if (p.time > 0) co_await engine::seconds(std::min(p.time, longest));
}
const MatchHandler delayTime{Deferred_GC_DELAY_TIME};

}  // namespace
