// The world run's rules: the least of them that let a run be played. A test moves its season on:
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

  void recharge();
  void addPower(int32_t count);
  void beginStage(int32_t stage);

  // --- what the player does; false: it is not possible
  bool draw();
  bool play(int32_t cardId, int32_t target);

 private:
  struct Block;
  Block at(int32_t index) const;
  int32_t near(int32_t direction, int32_t kind) const;  // the nearest block of a kind; -1
  int32_t another(int32_t type) const;                  // any other block of a type; -1

  void take(int32_t cardId);
  void deal(int32_t direction);
  void walk(int32_t distance, bool byCard, int32_t direction);
  void warp(int32_t target, int32_t direction);
  void arrive();
  void collect(const Block& block);
  void reset(int32_t mission);
  void tellMission() const;
  bool isCleared() const;
  void endTurn();

  Player& player_;
  int32_t turnBegan_ = 0;  // on this block
  int32_t chain_ = 0;      // blocks that have moved the character in this turn
  int32_t steps_ = 0;      // of the card, until a block has doubled them
};

// The ranking, the best first: accounts and the stages that they have cleared.
std::vector<std::pair<const Player*, int32_t>> worldRunRanking(Servers& servers);

}  // namespace servers
