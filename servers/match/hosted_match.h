// A match on the game server. It connects the rules of the board with the clients, the clock, the computer's
// players and the accounts.
//
// After loading, after the start items and after every turn the clients "meet": each reports that it has
// shown all, and the match goes on when all have done so or some are too late. The computer decides at once,
// and tells the clients to pause before they show it.
#pragma once

#include "data/records/league_records.h"
#include "data/records/match_log.h"
#include "data/records/play_type_category.h"
#include "data/records/room_records.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_map.h"
#include "servers/clock.h"
#include "servers/match/card_rules.h"
#include "servers/match/loadouts.h"
#include "servers/match/recording.h"
#include "servers/match/second_dice.h"
#include "servers/match/story_goals.h"
#include "servers/match/worn_goods.h"
#include "servers/player.h"
#include "servers/trial.h"

struct P_CG_THROW_DICE;
struct P_GC_BANKRUPT;
struct P_GC_GAME_END;
struct P_GC_USE_SKILLCARD;

namespace servers {

enum class RankShield { none, paid, byMembership };  // keeps the points that a ranked match would cost

class HostedMatch : public CardRules, public std::enable_shared_from_this<HostedMatch> {
 public:
  using Seating = std::array<Player*, 4>;  // none: a seat of the computer

  // Seconds.
  static constexpr double meetingTime = 60;  // for loading, and for showing a turn
  static constexpr double grace = 30;        // added to a client's own time limit, which begins later
  static constexpr double shortGrace = 5;    // for who has only let the time pass
  static constexpr double unwatchedTurn = 5;

  // Tells everybody of the room and its start. False, and nothing said, when the match cannot be played.
  static bool open(Servers& servers, int32_t playType, int32_t mapID, const Seating& seating);
  // Against the computer.
  static bool open(Player& player, const STORYMODE_INFO& stage);
  static bool open(Player& player, const TrialMatch& trial);
  static std::shared_ptr<HostedMatch> of(Player& player);  // none: the player is in no match
  const ROOM_INFO& room() const { return room_; }
  const PlayTypeCategory& category() const { return *PlayTypeCategory::of(room_.playType); }

  // --- what the clients say
  void arrive(Player& player, int32_t request);  // at a meeting. `request` is the id of what they have sent
  void hear(Player& player, const PACKET_BASE& decision);
  void changeDice(Player& player, int32_t slot);
  void setAutoPlay(Player& player, bool on, bool byPause = false);
  void setPaused(Player& player, bool isPaused);
  // Passes the message on to the players for whom `hears` is true. For -1 it tells whether spectators hear
  // it.
  void pass(Player& from, PACKET_GAME_BASE& message, const std::function<bool(int64_t to)>& hears);
  void leave(Player& player, RankShield shield = RankShield::none);
  // Ignores what makes no sense, and everything where another person plays.
  void cheat(Player& player, const std::string& command);

  // --- a lost connection. The seat is kept, and the computer plays on it.
  void lose(Player& player);
  void welcomeBack(Player& player);  // at the next login: sends the room and the start again
  void resume(Player& player);       // sends the snapshot, and from then on all messages

  P_GC_CONTINUE_DATA_INFO snapshotFor(int64_t playerId) const override;
  P_GC_CONTINUE_DATA_INFO snapshotForSpectators() const;
  // For the other players of a team, who watch over the game server.
  void letIn(Player& player) const;  // sends the room
  void watch(Player& player);        // sends the snapshot, and from then on all messages
  void stopWatching(const Player& player) { std::erase(watchers_, &player); }

  int64_t bettingFee(const Block& block, int32_t step) const override;
  int64_t tollOf(const Block& block) const override;

 private:
  struct Attendee {
    int64_t id = -1;
    Player* account = nullptr;  // the computer borrows one of the other people's
    bool isPerson = false;      // the result is booked on the account
    bool isPresent = false;     // a client listens
    // No client listens, but the match goes on for this seat: its player can come back, or is one of the other
    // people.
    bool isAway = false;
    bool isPaused = false, playsAuto = false, isBooked = false;
    int32_t meetings = 0;         // how many the client has come to
    int32_t heardAt = 0;          // the meeting at which it last came to one
    double delay = 0;             // seconds for which the others have waited for this one
    int32_t missedDecisions = 0;  // since the last one of their own
    int64_t highestToll = 0;      // of those received
    Loadout loadout;
    USER_ITEM_SKILL lentCard;  // by a guild mate, for a raid, as the piece of equipment
    USER_ITEM_GOODS lentPiece;
    int32_t lentPieceUses = 0;
    SecondDice secondDice;
    // Messages that are sent later: all while the client is loading, and the match's end if the player is
    // coming back.
    std::vector<uint8_t> held;
  };

  HostedMatch(Servers& servers, const ROOM_INFO& room);
  void tell(std::shared_ptr<PACKET_GAME_BASE> message) override;
  void tellAlone(std::shared_ptr<PACKET_GAME_BASE> message) override;
  int32_t draw(int32_t count) override;
  void turnBegins(int64_t from) override;
  int32_t secondDiceStateOf(int64_t playerID) const override;
  bool isForbidden(const CardScript& card) const override;
  int32_t helpWith(Help help, int64_t playerID) override;
  void hasWalked(int64_t playerID, int32_t startsPassed) override;
  int32_t diceToThrow() override { return attendees_[CurrentTurnSlot()].secondDice.throwThem(); }

  // --- seating (hosted_seating.cpp)
  static bool open(Servers& servers, int32_t playType, int32_t mapID, const Seating& seating,
                   std::optional<StoryGoals> story, std::optional<TrialMatch> trial = {});
  void seat(const Seating& seating);
  void dealCards();
  std::vector<int32_t> cardsOfToday(size_t slot) const;
  void matchBeginner(const Seating& seating, Loadout& rival) const;
  void standOut(const Seating& seating, USER_ITEM_CHARACTER& character) const;
  template <class Start>
  Start startMessage() const;
  int32_t warSideOf(size_t slot) const;
  war_user_restrict_record restrictsOf(const Attendee& one) const;
  bool goesWithout(int64_t playerID, int32_t restrictType) const;
  double shortTurnOf(int64_t playerID) const;                    // in seconds; 0: as long as usual
  std::vector<Recording::Bytes> announcement(int64_t to) const;  // the room and the start
  void announce(const Attendee& to) const;
  void release(Attendee& one);  // the player can go into another match
  bool isForVey() const;

  // --- the match's course
  Attendee& attendee(int64_t id);
  void goOn();  // until a client has to be waited for
  bool isWaitedFor(const Attendee& one) const;
  double lateness() const;
  bool waitsForMeeting();
  void beginMeeting();
  void endMeeting();
  void tellDiceControl();
  void spendThemeGifts(int64_t playerID);
  void giveStartCities();
  void decideForLatecomer();
  void playForMover();
  bool take(Player& player, const PACKET_BASE& decision);
  bool letPetSpeak(Player& player, int32_t slot);
  void withStartItems(const std::function<void()>& decision);
  void after(double seconds, void (HostedMatch::*action)());
  int64_t elapsed() const;  // in milliseconds
  void stamp(PACKET_GAME_BASE& message);
  void deliver(Attendee& to, const PACKET_BASE& message);
  void dismiss(Attendee& one, const P_GC_GAME_END& result);  // after the match's end
  void tellStoryProgress(int64_t playerId);
  void endStory(bool isOver);

  // --- equipment and dice (hosted_goods.cpp)
  int32_t runGoods(int64_t playerID, GoodsUse use);
  void letReserveStepIn(int64_t playerID, int32_t place);
  void tellRestriction(int64_t playerID, int32_t restrictType);
  void payStartMoney();
  void payPartOfStart(int64_t playerID, int32_t percent);
  void tellCause(P_GC_BANKRUPT& bankrupt) const;
  static int32_t diceControlOf(const Attendee& one);  // of the dice alone
  bool throwDice(const Player& player, const P_CG_THROW_DICE& request);

  // --- the gifts of a hot time (hosted_gifts.cpp)
  void dropGifts();  // once in a round
  void takeGifts();  // for all who stand on one

  // --- the players' own landmarks (hosted_landmarks.cpp)
  void raiseLandmarks();
  void runLandmarks();

  // --- for those who only look on (hosted_spectators.cpp)
  void beginRecording();
  void showSpectators(const PACKET_GAME_BASE& message);

  // --- the accounts and the logs (hosted_accounts.cpp)
  BATTLE_RESULT_PLAYER_INFO book(Attendee& one, RankShield shield = RankShield::none);
  static int32_t moreExperienceFor(const Attendee& one);     // in percent
  int64_t pointsFor(const Attendee& one, bool isWon) const;  // league points; nobody has fewer than none
  void bookRankedMatch(const Attendee& one, BATTLE_RESULT_PLAYER_INFO& result, RankShield shield) const;
  int32_t meritOf(const BATTLE_RESULT_PLAYER_INFO& result) const;
  void sendAccount(const Attendee& one) const;
  void countRaid(const PACKET_GAME_BASE& message);
  void noteUse(const P_GC_USE_SKILLCARD& use);
  void writeLogs(const P_GC_GAME_END& end) const;

  Servers& servers_;
  ROOM_INFO room_;
  const MAP_LOGIC_INFO map_;
  const CHANNEL_GRADE_INFO channel_;
  Chance chance_, luck_;             // the latter for equipment and for dice that follow the gauge
  std::vector<Attendee> attendees_;  // by seat
  std::vector<Player*> watchers_;
  std::optional<StoryGoals> story_;  // of a stage of the story
  std::optional<TrialMatch> trial_;
  bool followsGauge_ = false;  // the throw that is made now
  int32_t tollRaisedBy_ = 0;   // the equipment of a rival that has worked in this turn
  int32_t meetings_ = 1;       // how many there were, with the present one; the first is the end of loading
  bool isMeeting_ = true;
  double meetingBeganAt_;
  double lateFrom_ = HUGE_VAL;  // who comes after that keeps the others waiting
  struct Landmark {
    int64_t owner = -1;
    int32_t charge = 0;  // what waiting adds to its chance, in percent
    int32_t buff = 0;    // while it is at work
  };
  std::map<int32_t, Landmark> landmarks_;  // by block: the players' own landmarks that stand now
  std::map<int32_t, int32_t> gifts_;       // by block: what lies there
  int32_t roundOfGifts_ = -1;
  int32_t recordingSeq_ = 1;  // of the last message; spectators never ask for the first number
  std::shared_ptr<Recording> recording_ = std::make_shared<Recording>();
  std::vector<UserItemRecord> cardUses_;
  int64_t wonFromBoss_ = 0;
  int32_t rounds_ = 0, firstSlot_ = 0;
  double beganAt_ = 0;
  Clock::Timer timer_ = 0;
};

// `player.state<LastLoss>()`: the ladder points that a rank shield can bring back.
struct LastLoss {
  int64_t points = 0;
};
// Takes the price of keeping that many points from the wallet, unless a membership makes it free. False when the
// wallet is short.
bool payForRankShield(Player& player, int64_t points, RankShield shield);

}  // namespace servers
