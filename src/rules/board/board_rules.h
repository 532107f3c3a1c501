// The rules of the board, for two to four players, alone or in two teams. They know no client and no clock:
// a server derives from them, hands them the players' decisions and passes on what they tell, which is said
// in the game server's own messages.
//
// After GIVE_TURN and PAUSE_TURN (false) they wait for the throw. Every offer (BUYOUT, BETTING, LOAN,
// ON_CROSS_BLOCK) waits for its answer, and only then TURN_END follows. The offer to a prisoner
// (SELECT_PRISON_BREAK_WAY) comes before the throw. The server says when the next turn may begin (NextTurn).
// An answer that nobody waits for changes nothing.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "data/records/match_player.h"
#include "rules/board/block.h"

struct MAP_LOGIC_INFO;
struct PACKET_BASE;
struct PACKET_GAME_BASE;
struct P_GC_THROW_DICE;

class BoardRules {
 public:
  struct Seat {
    int64_t id = -1;
    int32_t diceId = 0;
    int64_t vey = 0, money = 0;  // what the player brings: the reserve, and the money on the table
    USER_PLAY_INFO info{};       // filled by sitDown
    int32_t moneyBonus = 0;      // from start items, in thousandths of `money`
    int32_t moreTakeOvers = 0;   // from start items: how many more cities the player can take over
    int64_t stakes = 0;          // the part of the reserve that is bet
  };
  struct Terms {
    const MAP_LOGIC_INFO* map = nullptr;
    bool inTeams = false;  // seats 0 and 1 against 2 and 3
    int32_t firstSlot = 0;
    int32_t winExp = 0, loseExp = 0;
    bool loansAreFree = false;
  };

  static constexpr int32_t colorsToWin = 2;  // which a side has to complete

  virtual ~BoardRules() = default;

  int32_t diceNum1 = 0, diceNum2 = 0, diceNum3 = 0;  // above 0: what the dice have to show

  // --- the course of a match
  bool LoadMap(std::string_view boardFile);  // logs what is wrong with it
  void sitDown(std::vector<Seat> seats, const Terms& terms);
  void applyStartItems();  // clients deal out the start money when they hear of it
  void giveFirstTurn();
  void NextTurn();
  void skipTurn();                // ends the turn, whatever decision it still waits for
  void GiveUp(int64_t playerID);  // at any time
  void endByTime();               // can be called at any time; the player who is ahead wins

  // --- decisions of who has the turn
  // Takes one of the decisions below from the request that carries it. False when it carries none, or when
  // the decision is not the sender's to make now. No request answers for a crossing (CrossBlockProcess).
  bool decide(int64_t sender, const PACKET_BASE& request);
  void ThrowDice();
  void BuyoutResultProcess(bool needBuyout, int32_t blockID);
  // `bettingType` is 0 for no bet, and 1 or 2 for the buffs that a bet can give.
  void BettingResultProcess(int32_t bettingType, int32_t blockID);
  void LoanResultProcess(bool needLoan);
  void PrisonBreakResultProcess(bool byMoney);
  void CrossBlockProcess(bool enable);
  void UseSkillCard(int32_t skillID, int32_t targetBlockID, int64_t targetPlayerID);

  // --- how things stand
  // For what the rules wait: that the turn has been played back, or a decision of who has the turn.
  enum class Waiting { nothing, nextTurn, roll, prison, loan, buyout, betting, crossBlock, discard };
  Waiting waiting() const { return waiting_; }
  int32_t AskedAbout() const { return askedAbout_; }  // the block of an offer to take over or to bet
  int32_t CurrentTurnSlot() const { return currentTurnSlot_; }
  int64_t CurrentPlayerID() const { return seats_.at(currentTurnSlot_).id; }
  int64_t PrisonBreakCharge() const { return askedBail_; }
  int64_t ChargedTax() const { return chargedTax_; }
  int32_t GameCycle() const { return gameCycle_; }  // rounds left, the present one included
  bool IsOver() const { return winner_ != -1; }
  int64_t Winner() const { return winner_; }                   // -1: not yet; of a team, one of the two
  const std::vector<Block>& Board() const { return blocks_; }  // by id
  const std::vector<Seat>& seats() const { return seats_; }
  USER_PLAY_INFO& infoOf(int64_t playerID);  // throws std::out_of_range for a stranger
  const USER_PLAY_INFO& infoOf(int64_t playerID) const;
  bool onOneSide(int64_t one, int64_t other) const;  // false for -1, which is nobody
  BATTLE_RESULT_PLAYER_INFO resultOf(int64_t playerID) const;

  virtual int64_t bettingFee(const Block& block, int32_t step) const = 0;  // steps from 1
  virtual int64_t tollOf(const Block& block) const { return block.CurrentToll(); }

 protected:
  virtual void tell(std::shared_ptr<PACKET_GAME_BASE> message) = 0;
  virtual int32_t draw(int32_t count) = 0;  // from 0 to count - 1
  virtual void arriveAfterWalk(int64_t playerID, Block& block) { ArriveAtBlock(playerID, block); }

  // Tells a message to the players. Everything in it is set but the header. After the message that ends the
  // match nothing more is told.
  template <class Message>
  void say(const Message& message, int64_t playerID) {
    deliver(std::make_shared<Message>(message), playerID);
  }

  // --- for a server whose rules go further
  virtual void turnBegins(int64_t /*from*/) {}  // called when a player has got the turn
  virtual void mayThrow();                      // called when all questions before the throw are answered
  virtual int32_t tollDiscountOf(int64_t /*playerID*/) const { return 0; }  // in percent
  // What helps a player with a sum, in percent. It is asked once for each sum, just before that is told.
  enum class Help { lessToll, moreCityToll, moreResortToll, moreColourToll, lessTax, lessBail, moreLoan };
  virtual int32_t helpWith(Help, int64_t /*playerID*/) { return 0; }
  virtual void hasWalked(int64_t /*playerID*/, int32_t /*startsPassed*/) {}  // before the block does anything
  // The second dice is locked if this is 0 or more.
  virtual int32_t secondDiceStateOf(int64_t /*playerID*/) const { return -1; }
  virtual int32_t diceToThrow() { return seats_.at(currentTurnSlot_).diceId; }  // asked once for each throw
  void waitFor(Waiting what) { waiting_ = what; }
  void takeTurn(int32_t slot);  // gives the turn out of order, without telling the players
  Block& blockAt(int32_t id) { return blocks_.at(id); }
  USER_PLAY_INFO& currentInfo() { return seats_.at(currentTurnSlot_).info; }
  int32_t diceCount();  // how many dice are thrown: a single one on a crossing and where the way forks
  void endTurnUnlessAsked();
  // What an accepted offer does. These can also be called without an offer.
  void takeOver(int32_t blockID);
  void placeBet(int32_t bettingType, int32_t blockID);
  void MoveForward(int32_t steps);
  void MoveToTargetBlockByID(int64_t playerID, Block& target);
  // These rules count no turns: a server that gives the buff some also removes it. -1: it stays.
  void addBuff(Block& block, int32_t buffType, double value, int64_t playerID, int32_t turns = -1,
               int32_t causeType = -1);
  void removeBuff(Block& block, int32_t buffType);

 private:
  void deliver(std::shared_ptr<PACKET_GAME_BASE> message, int64_t playerID);

  // --- the board
  Block* GetBlockByType(int32_t type);
  std::vector<Block*> blocksWhere(const std::function<bool(const Block&)>& test);
  Block* drawFrom(const std::vector<Block*>& blocks);

  // --- whose turn it is
  int32_t slotAfter(int32_t slot) const;
  Block& currentBlock();
  void giveTurn(int64_t from);
  void pauseTurn(bool bIs);
  bool CalcTurn();  // false after the last round
  void endRounds();
  void finishUndecided(std::string_view title);
  bool isDecided() const;           // all who still play are on one side
  bool opponentMovesAgain() const;  // before the last round ends
  int64_t richest() const;
  void FinishPlay(int64_t winner);

  // --- dice and moves
  P_GC_THROW_DICE rollDice();
  void SendPrisonState(int64_t playerID);

  // --- what a block does to who arrives there
  void ArriveAtBlock(int64_t playerID, Block& block);
  void arriveAtFreeBlock(int64_t playerID, Block& block);
  void arriveAtOwnedBlock(int64_t playerID, Block& block);
  int64_t raisedToll(const Block& block);
  void payTax(int64_t playerID);
  void getReward(int64_t playerID);
  std::vector<Block*> targetsOfCrossBlock(int64_t playerID, int32_t type);
  void offerCrossBlock(int64_t playerID, const Block& block);
  void offerBet(int64_t playerID, const Block& block);
  void applyCrossBlock(int64_t playerID, int32_t type);
  void donateCity(int64_t playerID, Block& city);

  // --- money, owners, colour groups
  void CalcPlayMoney(int64_t playerID, int64_t amount);
  void BankruptProcess(int64_t playerID);
  void ChangeBlockOwnerProcess(int64_t newOwnerID, Block& block);
  void CalcResortGrade(int64_t playerId);
  void MonopolyProcess(Block& changed);

  Terms terms_;
  std::vector<Seat> seats_;
  std::vector<Block> blocks_;
  std::map<int32_t, int64_t> monopolies_;  // by colour group: the player who has completed it; -1: nobody
  int64_t chargedTax_ = 0;
  int64_t prisonBreakCharge_ = 0, askedBail_ = 0;  // the usual one, and that of the last offer
  int64_t offeredLoan_ = 0;
  int32_t gameCycle_ = 25;
  bool oneMoreTurn_ = false;
  int32_t currentTurnSlot_ = -1;
  Waiting waiting_ = Waiting::nothing;
  int32_t askedAbout_ = -1;
  int64_t winner_ = -1;
};
