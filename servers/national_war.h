#pragma once

#include "data/records/league_records.h"
#include "data/records/war_constants.h"
#include "servers/servers.h"

namespace servers {

// The season of the national war, or of the match-up arena when `mode` says so:
// `servers.state<NationalWar>()`. It begins with its preparation; a test moves it on with
// `enter(war_state::start)`. The next season has the next mode.
class NationalWar {
 public:
  explicit NationalWar(Servers& servers);

  void enter(int32_t state);  // now; the later ones follow by the clock

  struct Fighter {
    int32_t group = war_group::A;
    // `win`: points, which restrictions add to; in a faction battle also from lost matches.
    int32_t win = 0, lose = 0, giveup = 0;
    war_user_restrict_record restricts;
  };
  Fighter& fighter(const Player& player);  // new ones join the smaller side
  // After a match of the war or of the arena. Answers the points for the player's side.
  int32_t book(const Player& player, bool isWon, int32_t fallenRivals = 0);
  int32_t pointsOf(const war_user_restrict_record& chosen) const;  // that restrictions add to a win

  int32_t cardOf(int32_t group) const;  // which everybody of that side draws now

  int32_t season;
  int32_t mode = war_mode::SINGLE_RESTRICT;
  int32_t state = war_state::ready;
  // Each season begins with what the other people have done.
  static constexpr std::array<int32_t, 2> winsOfOthers{1208, 1187}, matchesOfOthers{2410, 2395};
  std::array<int32_t, 2> wins = winsOfOthers, matches = matchesOfOthers;  // of the sides
  std::map<int64_t, Fighter> fighters;

  int64_t begins(int32_t which) const;  // in seconds since 1970

 private:
  void goOn();
  bool isFought() const;
  void announce(int32_t megaphone) const;
  Servers& servers_;
  double running_[war_state::eof] = {};  // when each state begins, by `Clock::running`
  Clock::Timer next_ = 0;
};

}  // namespace servers
