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

  void offer(Mode::Type mode);                  // and tells everybody
  void plan(P_GC_TOURNAMENT_INFO& info) const;  // fills in when bets are taken, by the times of the matches
  static void plan(SCHEDULE_FINAL_TOURNAMENT_TIME_INFO& times);
  // The tournament is over or called off. Who has not come for the result of a bet gets it now, but not from strict
  // servers, which only answer who asks in time.
  void close();

  std::vector<int64_t>& pool(Mode::Type mode);  // what everybody together has bet on each place
  int64_t rate(Mode::Type mode, size_t slot);   // in tenths: 25 pays the stake two and a half times

 private:
  Servers& servers_;
  Mode::Type offered_ = Mode::None;                                    // None: by the tournament's number
  std::map<std::pair<int32_t, int32_t>, std::vector<int64_t>> pools_;  // by tournament and kind
};

}  // namespace servers
