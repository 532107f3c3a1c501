// The contests that run by the clock. The tournament stands here; what all of them need of a match is
// `ContestMatches`, and what those with a bracket have in common is `Knockout`.
//
//   Cup& cup = servers().state<Cup>(servers());
//   cup.apply(player()), cup.begin(Cup::registration + 5);  // five seconds later it is closed
//   cup.moveOn(Cup::pause);                                  // and the first matches begin
//
// They take turns. The next one begins when one is over, or when a test says so:
//
//   ContestTurn::give(servers(), Contest::league);
#pragma once

#include <set>

#include "net/messages/tournament.h"
#include "servers/servers.h"

namespace servers {

// Whom a player meets in the matches of that type, and what their end changes.
struct ContestMatches {
  struct Rules {
    Player* (*rivalOf)(Player& player) = nullptr;  // none: the player has no such match now
    void (*isOver)(Player& player, bool isWon) = nullptr;
    // Their stage's; none: they play with what they wear.
    const USER_TOURNAMENT_EQUIP_INFO* (*loadoutOf)(Player& player) = nullptr;
  };
  ContestMatches(int32_t playType, Rules rules);
  static const Rules* of(int32_t playType);
};

// A contest's time is up while the two still play: their match ends as it stands. Who has won it; none: they
// were in none.
const Player* endMatchOf(Player& one, Player& other);

enum class Contest { cup, league, finals };

struct ContestTurn {
  using Step = void (*)(Servers&);
  ContestTurn(Contest contest, Step begin, Step end);
  static void give(Servers& servers, Contest contest);
};

void tellSchedule(const Player& player);  // of all of them

// Players who meet two by two, until one is left. Stages count down, as the clients have them: 1 is the
// final.
class Knockout {
 public:
  struct Seat {
    Player* who = nullptr;
    int32_t stage = 0;  // that they have reached; the winner's is 0
    bool isOut = false;
    Player* beaten = nullptr;  // last
    bool isPlaying = false;    // in a match that can be watched
    int64_t room = 0, roomStart = 0;

    USER_TOURNAMENT_PLAYER_INFO told() const;
  };
  void draw(std::vector<Player*> players);  // 2, 4, 8 ... of them
  Seat* find(const Player& player);
  Seat* rivalOf(const Seat& seat);  // in the stage that it has reached, or of the match that it has lost
  void win(Seat& seat);
  void decide(int32_t stage, Chance& chance);  // its time is up
  // Who isn't searching or playing by now has lost; both are told.
  void missJoining(int32_t stage, void (*tell)(const Player& player, int32_t stage, bool hasWon));
  // One match of the stage is really played, so that it can be watched.
  void openMatch(Servers& servers, int32_t playType, int32_t mapID, int32_t stage);

  std::vector<Seat> seats;
};

class Cup {
 public:
  static constexpr int32_t players = 16, stages = 4, playersInGroup = 8;
  // Seconds. The last two stages are played with other loadouts, so there is time to change them.
  static constexpr int64_t registration = 600, pause = 60, joining = 90, stageLength = 300, changing = 180,
                           showing = 600;

  explicit Cup(Servers& servers);
  void begin(int64_t running = 0);  // a new one, whose registration began so many seconds ago
  void moveOn(int64_t seconds);     // it is later now; everybody is told
  void cancel();
  void end();
  bool isOn() const { return isOn_; }
  bool apply(Player& player);
  void finish(Player& player, bool isWon);
  Player* rivalOf(Player& player);

  P_GC_TOURNAMENT_PLAYER_INFO entryOf(const Player& player);
  P_GC_TOURNAMENT_MATCHTABLE_INFO table();
  P_GC_TOURNAMENT_MATCHTABLE_IN_GROUP group(int32_t number);
  int32_t stage() const;  // the present one

  P_GC_TOURNAMENT_INFO info;
  std::set<Player*> applied;
  Knockout bracket;

 private:
  void renew(int64_t running);
  void plan(int64_t start);
  void announce();
  void go();

  Servers& servers_;
  int32_t opened_ = stages + 1, judged_ = stages + 1,
          ended_ = stages + 1;  // the last stage of which that is so
  bool isRewarded_ = false, isOn_ = true;
};

}  // namespace servers
