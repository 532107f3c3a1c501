#pragma once

#include "data/records/tournament_records.h"
#include "net/messages/league_tournament.h"
#include "servers/tournament.h"

namespace servers {

// The league tournament: two brackets of eight players side by side. The first is that of the best; who
// applies gets a place in the second. It runs by itself once it has its turn.
class League {
 public:
  static constexpr int32_t players = 8, stages = 3, playersInGroup = 4;
  // Seconds.
  static constexpr int64_t registration = 600, pause = 60, joining = 90, stageLength = 300, showing = 600;

  explicit League(Servers& servers);
  void begin(int64_t running = 0);  // a new one, whose registration began so many seconds ago
  void moveOn(int64_t seconds);     // it is later now; everybody is told
  void cancel();                    // tells the clients that it is over, and changes nothing here
  void end();
  bool isOn() const { return isOn_; }
  bool apply(Player& player);
  void finish(Player& player, bool isWon);
  Player* rivalOf(Player& player);

  P_GC_LEAGUE_TOURNAMENT_INFO info() const;
  SCHEDULE_LEAGUE_TOURNAMENT_TIME_INFO schedule() const;
  P_GC_LEAGUE_TOURNAMENT_PLAYER_INFO entryOf(Player& player);
  P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_INFO table(int32_t bracket) const;
  P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP group(int32_t bracket, int32_t number) const;
  int32_t stage() const;                    // the present one
  int32_t bracketOf(const Player& player);  // -1: none
  static constexpr int32_t pastGroups = 12;
  static Player& pastWinner(Servers& servers, int32_t grade, int32_t group);  // groups count from 0

  struct Times {
    int64_t registerBegin = 0, registerEnd = 0, matchBegin = 0, matchEnd = 0, resultBegin = 0, resultEnd = 0;
    std::array<int64_t, 4> stageBegin{}, stageEnd{};
  } times;
  int32_t limitMode = 0;               // a LEAGUE_TOURNAMENT_LIMIT_MODE
  std::map<Player*, int64_t> applied;  // with the rank that they had in the ladder then
  std::array<Knockout, 2> brackets;

 private:
  void plan(int64_t start);
  void announce() const;
  void go();
  void draw();
  void reward();

  Servers& servers_;
  int32_t number_;
  bool isRewarded_ = false, isOn_ = false;
};

// `player.state<LeagueTrophies>()`: how often somebody has won the league's final, and lost it.
struct LeagueTrophies {
  explicit LeagueTrophies(const Player& player);
  int64_t first = 0, second = 0;
};

}  // namespace servers
