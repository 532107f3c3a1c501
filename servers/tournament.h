// The tournament, and what it shares with the other contests that run by the clock: `ContestMatches` connects
// them with their matches, `Knockout` is a bracket.
//
//   Cup& cup = servers().state<Cup>();
//   cup.apply(player());
//   cup.moveOn(Cup::registration + Cup::pause);  // the first matches begin
//
// The contests take turns. The next one begins when one is over, or when a test says so:
//
//   ContestTurn::give(servers(), Contest::league);
//
// Strict servers hold them all at once.
#pragma once

#include <set>
#include <span>

#include "data/records/first_map.h"
#include "net/messages/tournament.h"
#include "servers/servers.h"

namespace servers {

class HostedMatch;

// What a contest has to say about the matches of its play type.
struct ContestMatches {
  struct Rules {
    Player* (*rivalOf)(Player& player) = nullptr;          // whom the player has to meet now; none: nobody
    void (*isOver)(Player& player, bool isWon) = nullptr;  // is called for each player
    // For the present stage. None: the player fights with what they wear.
    const USER_TOURNAMENT_EQUIP_INFO* (*loadoutOf)(Player& player) = nullptr;
    int32_t (*firstSlotOf)(Player& player) = nullptr;  // who throws first in their match; none: it is drawn
    int32_t (*mapNow)(Servers& servers) = [](Servers&) { return firstMap; };
  };
  ContestMatches(int32_t playType, Rules rules);
  static const Rules* of(int32_t playType);
};

// The match of this type that the player is in, which others can watch. None: they are in none, or in another one.
std::shared_ptr<HostedMatch> matchOf(Player& player, int32_t playType);

// Which of two rivals has a client and neither searches for their match nor plays it. None: both have come. If neither
// has, one is drawn: perhaps they sit in another match together.
Player* whoIsMissing(Player& one, Player& other, int32_t playType);

// Ends the match of this type between two players as it stands, because its time is up. Answers the winner; none
// if they play no such match.
const Player* endMatchOf(Player& one, Player& other, int32_t playType);

enum class Contest { cup, league, finals };

struct ContestTurn {
  using Step = void (*)(Servers&);
  ContestTurn(Contest contest, Step begin, Step end);
  static void give(Servers& servers, Contest contest);
  static void passOn(Servers& servers, Contest over);
};

void tellSchedule(const Player& player);  // of all of them

// Players who meet two by two, until one is left. Stages count down, as the clients have them: 1 is the
// final.
class Knockout {
 public:
  struct Seat {
    Player* who = nullptr;
    int32_t stage = 0;  // the one that they have reached; the winner's is 0
    bool isOut = false;
    Player* beaten = nullptr;  // the last rival that they have beaten

    USER_TOURNAMENT_PLAYER_INFO told(int32_t playType) const;
  };
  // How a contest runs its stages.
  struct Course {
    int32_t playType, mapID;
    std::span<const int64_t> begins, ends;  // of the stages, the final first
    int64_t joining;                        // seconds in which players can still come to a match
    void (*tellDefaultWin)(const Player& player, int32_t stage, bool hasWon);
  };
  void draw(std::vector<Player*> players);          // 2, 4, 8 ... of them
  void go(Servers& servers, const Course& course);  // does what is due in the stages
  Seat* find(const Player& player);
  const Seat* winner() const;       // none: it is not over yet
  Seat* rivalOf(const Seat& seat);  // in the stage that it has reached, or of the match that it has lost
  // Whom the player meets in the present stage, or has beaten in it.
  Player* rivalOf(const Player& player, int32_t presentStage);
  Player* rivalToMeet(const Player& player, int32_t presentStage);  // none for who is out, or has met theirs
  Define::TOURNAMENT_MATCH_RESULT::Type resultOf(const Seat& seat) const;
  void win(Seat& seat);
  void finish(const Player& player, bool isWon, int32_t presentStage);  // a match of that stage has ended
  bool isPlayed(int32_t playType) const;                                // one of its matches, right now

  std::vector<Seat> seats;

 private:
  int32_t stages() const;
  // Players who are not searching or playing by now have lost.
  void missJoining(int32_t stage, const Course& course);
  // One match of the stage is really played, so that it can be watched.
  void openMatch(Servers& servers, int32_t stage, const Course& course);
  void decide(int32_t stage, int32_t playType, Chance& chance);  // the stage's time is up

  int32_t opened_ = 0, ended_ = 0;  // the last stage that has begun, and that is over
};

// For a match that was won because the other player has not come. Both are told.
template <class Notice>
void tellDefaultWin(const Player& player, int32_t stage, bool hasWon) {
  Notice notice;
  notice.stage = stage;
  notice.haveDefaultWin = hasWon;
  player.send(notice);
}

class Cup {
 public:
  static constexpr int32_t playType = Define::PLAY_TYPE::PLAY_TYPE_TOURNAMENT_INDIVIDUAL;
  static constexpr int32_t players = 16, stages = 4, playersInGroup = 8;
  // Seconds. The last two stages are played with other loadouts, so there is time to change them.
  static constexpr int64_t registration = 600, pause = 60, joining = 90, stageLength = 300, changing = 180,
                           showing = 600;

  explicit Cup(Servers& servers);
  void begin(int64_t running = 0);  // a new one, whose registration began so many seconds ago
  void moveOn(int64_t seconds);     // it is later now; everybody is told
  void cancel();                    // tells the clients that it is over, and changes nothing here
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
  void go();  // once a second: does what is due
  void reward();

  Servers& servers_;
  bool isRewarded_ = false, isOn_ = true;
};

}  // namespace servers
