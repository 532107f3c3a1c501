// A match on the game server: the rules of the board, and around them the clients that are waited for, the
// clock, the computer and the accounts.
//
// The clients meet after loading, after the start items and after every turn; the match goes on when all have
// come, or when those who have not are late. The computer decides at once and has the clients pause for it.
#pragma once

#include "data/records/league_records.h"
#include "data/records/room_records.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_map.h"
#include "servers/clock.h"
#include "servers/match/card_rules.h"
#include "servers/match/loadouts.h"
#include "servers/match/recording.h"
#include "servers/match/second_dice.h"
#include "servers/match/story_goals.h"
#include "servers/player.h"
#include "servers/trial.h"

namespace servers {

class HostedMatch : public CardRules, public std::enable_shared_from_this<HostedMatch> {
 public:
  using Seating = std::array<Player*, 4>;  // none: the computer's

  // Seconds.
  static constexpr double meetingTime = 60;  // for loading, and for showing a turn
  static constexpr double grace = 30;        // on top of a client's own limit, which begins when it shows
  static constexpr double unwatchedTurn = 5;

  // Tells everybody of the room and its start. False, and nothing said, when the match cannot be played.
  static bool open(Servers& servers, int32_t playType, int32_t mapID, const Seating& seating);
  static bool open(Player& player, const STORYMODE_INFO& stage);  // these two against the computer
  static bool open(Player& player, const TrialMatch& trial);
  static std::shared_ptr<HostedMatch> of(Player& player);  // none: they are in no match

  // --- what the clients say
  void arrive(Player& player, int32_t request);  // at a meeting: loaded, ready, finished
  void hear(Player& player, const PACKET_BASE& decision);
  void changeDice(Player& player, int32_t slot);
  void setAutoPlay(Player& player, bool on, bool byPause = false);
  void setPaused(Player& player, bool isPaused);
  // To those in the match for whom the test holds.
  void pass(Player& from, PACKET_GAME_BASE& message, const std::function<bool(int64_t to)>& hears);
  void leave(Player& player, bool useRankShield);
  void cheat(Player& player, const std::string& command);  // what makes no sense changes nothing

  // --- a lost connection. The seat is kept, and the computer plays on it.
  void lose(Player& player);
  void welcomeBack(Player& player);  // at their login: the room and the start, once more
  void resume(Player& player);       // the snapshot, and from then on all that is said

  P_GC_CONTINUE_DATA_INFO snapshotForSpectators() const;
  void letIn(Player& player) const;  // without a search, whether they have a seat or not
  void watch(Player& player);        // from now on, over the game server: a team sees the games of its others

  int64_t bettingFee(const Block& block, int32_t step) const override;
  int64_t tollOf(const Block& block) const override;

 private:
  struct Attendee {
    int64_t id = -1;
    Player* account = nullptr;  // whose records are shown
    bool isPerson = false;      // the account is played for, and booked
    bool isPresent = false;     // a client listens
    bool isAway = false;        // none does, but one may come back
    bool isPaused = false, playsAuto = false, isBooked = false;
    int32_t meetings = 0;  // that the client has come to
    int32_t missedDecisions = 0;
    Loadout loadout;
    SecondDice secondDice;
    std::vector<uint8_t> held;  // what was said while it was loading, or the end if it is on its way back
  };

  HostedMatch(Servers& servers, const ROOM_INFO& room);
  void tell(std::unique_ptr<PACKET_GAME_BASE> message) override;
  int32_t draw(int32_t count) override;
  void turnBegins(int64_t from) override;
  int32_t secondDiceStateOf(int64_t playerID) const override;
  int32_t diceToThrow() override { return attendees_[CurrentTurnSlot()].secondDice.throwThem(); }

  static bool open(Servers& servers, int32_t playType, int32_t mapID, const Seating& seating,
                   std::optional<StoryGoals> story, std::optional<TrialMatch> trial = {});
  void endStory(bool isOver);
  void seat(const Seating& seating);
  void matchBeginner(const Seating& seating, Loadout& rival) const;
  template <class Start>
  Start startMessage() const;
  void tellWarSide(size_t slot, int32_t& group, war_user_restrict_record& restricts) const;
  std::vector<Recording::Bytes> announcement(int64_t to) const;  // the room and the start
  void announce(const Attendee& to) const;
  void beginRecording();

  bool hasTables() const;
  void goOn();
  bool waitsForMeeting();
  void endMeeting();
  void tellDiceControl();
  void giveStartCities();
  void decideForLatecomer();
  void playForMover();
  bool letPetSpeak(Player& player, int32_t slot);
  void withStartItems(const std::function<void()>& decision);
  void after(double seconds, void (HostedMatch::*action)());

  Attendee& attendee(int64_t id);
  int64_t elapsed() const;  // in milliseconds
  void stamp(PACKET_GAME_BASE& message);
  void raiseLandmarks();
  void runLandmarks();
  void deliver(Attendee& to, const PACKET_BASE& message);
  void release(Attendee& one);
  BATTLE_RESULT_PLAYER_INFO book(Attendee& one, bool useRankShield = false);
  void sendAccount(const Attendee& one) const;

  Servers& servers_;
  ROOM_INFO room_;
  const MAP_LOGIC_INFO map_;
  const CHANNEL_GRADE_INFO channel_;
  Chance chance_;
  std::vector<Attendee> attendees_;  // by seat
  std::vector<Player*> watchers_;
  std::optional<StoryGoals> story_;  // of a stage of the story
  std::optional<TrialMatch> trial_;
  int32_t meetings_ = 1;  // called so far; the first is the end of loading
  bool isMeeting_ = true;
  struct Landmark {
    int64_t owner = -1;
    int32_t charge = 0;  // what waiting adds to its chance, in percent
    int32_t buff = 0;    // while it is at work
  };
  std::map<int32_t, Landmark> landmarks_;  // players' own ones that stand, by block
  int32_t recordingSeq_ = 1;               // a spectator asks for what follows 1 at the least
  std::shared_ptr<Recording> recording_ = std::make_shared<Recording>();
  double beganAt_ = 0;
  const bool usesClientsTables_;
  Clock::Timer timer_ = 0;
};

// `player.state<LastLoss>()`: what a rank shield can buy back after the last match.
struct LastLoss {
  int64_t points = 0;
};
// Takes the price of keeping that many points from the wallet. False when it is short.
bool payForRankShield(Player& player, int64_t points);

}  // namespace servers
