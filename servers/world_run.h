// The world run, with just enough of its rules to play a run. A test moves its season on:
//
//   servers().state<WorldRunSeason>().begin(WorldRunSeason::reward);
#pragma once

#include "data/records/season_schedules.h"
#include "data/records/world_run.h"
#include "servers/answer.h"

namespace servers {

class Servers;

struct WorldRunSeason {
  explicit WorldRunSeason(Servers& servers);
  enum Phase { run, cool, reward, over };
  void begin(Phase phase);  // now
  Phase phase() const;
  WORLD_RUN_SCHEDULE times;

 private:
  Servers& servers_;
};

// `player.state<WorldRun>()`
class WorldRun {
 public:
  explicit WorldRun(Player& player);
  USER_WORLD_RUN_INFO info;

  void recharge();  // adds the power that has come back since
  void addPower(int32_t count);
  void tellPower(int32_t change) const;
  void beginStage(int32_t stage);

  // --- what the player does. False when it is not possible
  bool draw();
  bool play(int32_t cardId, int32_t target);

 private:
  struct Block;
  Block at(int32_t index) const;
  int32_t nearest(int32_t direction, int32_t kind) const;  // block of that kind; -1: none
  int32_t another(int32_t type) const;                     // block of that type, at random; -1: none

  void take(int32_t cardId);
  void deal(int32_t direction);
  void walk(int32_t distance, bool byCard, int32_t direction);
  void warp(int32_t target, int32_t direction);
  void arrive();
  void turnHalf(const Block& block);  // to its good or its bad side
  void loseCard();
  void changeCardsForPower();
  void collect(const Block& block);
  void reset(int32_t mission);
  void tellMission() const;
  bool isCleared() const;
  void endTurn();

  Player& player_;
  int32_t turnBegan_ = 0;  // the block on which the turn has begun
  int32_t chain_ = 0;      // how often the character has arrived somewhere in this turn
  int32_t steps_ = 0;      // of the card; 0 once a block has doubled them
};

// The ranking, the best first: accounts and the stages that they have cleared.
std::vector<std::pair<const Player*, int32_t>> worldRunRanking(Servers& servers);

}  // namespace servers
