// Bets on the tournaments of the stand-ins. One tournament takes them on its winner, in ladder points; the
// next on a match of its first round, in chips. A final takes them on how its games go.
//
//   Bets& bets = servers().state<Bets>();
//   bets.offer(Define::ETournamentBettingMode::Round);  // in place of the usual kind
#pragma once

#include "data/records/define_types.h"
#include "net/messages/tournament.h"
#include "servers/servers.h"

namespace servers {

class Bets {
 public:
  using Mode = Define::ETournamentBettingMode;
  explicit Bets(Servers& servers) : servers_(servers) {}

  void offer(Mode::Type mode);                  // everybody is told
  void plan(P_GC_TOURNAMENT_INFO& info) const;  // the times, by those of the matches
  static void plan(SCHEDULE_FINAL_TOURNAMENT_TIME_INFO& times);

  // What all have bet on each place, the other people with them.
  std::vector<int64_t>& pool(Mode::Type mode);
  int64_t rate(Mode::Type mode, size_t slot);  // in tenths

 private:
  Servers& servers_;
  Mode::Type offered_ = Mode::None;                                    // none: by the tournament's number
  std::map<std::pair<int32_t, int32_t>, std::vector<int64_t>> pools_;  // by tournament and kind
};

}  // namespace servers
