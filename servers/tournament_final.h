#pragma once

#include "data/records/tournament_records.h"
#include "net/messages/final_tournament.h"
#include "servers/tournament.h"

namespace servers {

// The final tournament: two players and three games. The first two accounts that log in while it can be
// joined are the players, all others watch.
class Finals {
 public:
  static constexpr int32_t games = 3;
  static constexpr int64_t registration = 300, pause = 60, joining = 90, gameLength = 300, showing = 600;

  explicit Finals(Servers& servers);
  void begin(int64_t running = 0);  // a new one, whose registration began so many seconds ago
  void moveOn(int64_t seconds);     // it is later now; everybody is told
  void cancel();
  void end();
  bool isOn() const { return isOn_; }
  void join(Player& player);
  void finish(Player& player, bool isWon);
  int32_t game() const;  // the present one, from 1; 0: none
  P_GC_FINAL_TOURNAMENT_PLAYER_INFO players() const;

  SCHEDULE_FINAL_TOURNAMENT_TIME_INFO times;
  std::array<Player*, 2> finalists{};
  std::array<int32_t, games> winners{};  // of each game: finalist 1 or 2; 0: it isn't decided

 private:
  void plan(int64_t start);
  void go();
  void openGame(int32_t game);
  void endGame(int32_t game);
  void reward();

  Servers& servers_;
  int32_t opened_ = 0;
  bool isRewarded_ = false, isOn_ = false;
};

}  // namespace servers
