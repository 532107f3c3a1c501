// The rules server on this device: stands in for the game server in a match without a connection, between two
// who share the device or against the computer (computer_player.h). It decides everything and says it in the
// game server's own messages, which it hands to the match controller.
//
// After GIVE_TURN and PAUSE_TURN (false) it waits for DiceProcess. Every offer that it makes (BUYOUT,
// BETTING, LOAN, ON_CROSS_BLOCK) waits for its answer, and only then TURN_END follows. The offer to a
// prisoner (SELECT_PRISON_BREAK_WAY) comes before the throw. The controller says when all of a turn has been
// played and the next may begin (NextTurn). An answer that nobody waits for changes nothing. Who does not
// roll within the map's time has it done for them; offers wait.
#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/component.h"
#include "match/local/block.h"

class ingame_main;
struct GameUser;
struct PACKET_GAME_BASE;
struct USER_PLAY_INFO;

class dummy_server : public engine::Component {
 public:
  int32_t diceNum1 = 0, diceNum2 = 0, diceNum3 = 0;  // above 0: what the dice have to show

  void InitTestEnv();                 // the room of the match, and who sits in it (GameGlobal.localMatch)
  void SetInGame(ingame_main& main);  // loads the board, seats the players, gives the first turn

  void DiceProcess();  // the roll button of whoever has the turn
  void NextTurn();
  void GiveUp();  // of whoever has the turn

  // Answers to the offers.
  void BuyoutResultProcess(bool needBuyout, int32_t blockID);
  void BettingResultProcess(int32_t bettingType, int32_t blockID);  // 0: no bet; 1, 2: the bets' buffs
  void LoanResultProcess(bool needLoan);
  void PrisonBreakResultProcess(bool byMoney);
  void CrossBlockProcess(bool enable);
  void UseSkillCard(int32_t skillID, int32_t targetBlockID, int64_t targetPlayerID);

  // What it waits for at the moment: that the turn has been played back, or a decision of who has the turn.
  enum class Waiting { nothing, nextTurn, roll, prison, loan, buyout, betting, crossBlock };
  Waiting waiting() const { return waiting_; }
  int32_t AskedAbout() const { return askedAbout_; }  // the block of an offer to take over or to bet
  int32_t CurrentTurnSlot() const { return _currentTurnSlot; }
  int64_t CurrentPlayerID() const { return currentId(); }
  int64_t PrisonBreakCharge() const { return _prisonBreakCharge; }
  int32_t GameCycle() const { return _gameCycle; }  // rounds left, the present one included
  bool IsOver() const { return _winner != -1; }
  int64_t Winner() const { return _winner; }                   // -1: not yet
  const std::vector<Block>& Board() const { return _blocks; }  // by id

  void update() override;

 private:
  void rollForIdlePlayer();
  void answerByKey();

  // --- the board
  bool LoadMap();
  bool agreesWithShownBoard() const;
  Block* GetBlockByType(int32_t type);
  std::vector<Block*> blocksWhere(const std::function<bool(const Block&)>& test);

  // --- whose turn it is
  void seatPlayers();
  GameUser& current() const;
  int64_t currentId() const;
  USER_PLAY_INFO& currentInfo() const;
  USER_PLAY_INFO& infoOf(int64_t playerID) const;
  Block& currentBlock();
  int32_t diceCount();  // one where the way forks
  void giveTurn(int64_t from);
  void pauseTurn(bool bIs);
  bool CalcTurn();  // false after the last round
  void endTurnUnlessAsked();
  void FinishPlay(int64_t winner);
  int64_t richest() const;

  // --- dice and moves
  void ThrowDice();
  void MoveForward(int32_t steps);
  void MoveToTargetBlockByID(int64_t playerID, Block& target);
  void SendPrisonState(int64_t playerID);

  // --- what a block does to who arrives there
  void ArriveAtBlock(int64_t playerID, Block& block);
  void arriveAtFreeBlock(int64_t playerID, Block& block);
  void arriveAtOwnedBlock(int64_t playerID, Block& block);
  void payTax(int64_t playerID);
  void getReward(int64_t playerID);
  void offerCrossBlock(int64_t playerID, const Block& block);
  void offerBet(int64_t playerID, const Block& block);
  void applyCrossBlock(int64_t playerID, int32_t type);
  void donateCity(int64_t playerID);

  // --- money, owners, colour groups
  void CalcPlayMoney(int64_t playerID, int64_t amount);
  void BankruptProcess(int64_t playerID);
  void ChangeBlockOwnerProcess(int64_t newOwnerID, Block& block);
  int32_t CalcResortGrade(int64_t playerId);
  void MonopolyProcess(Block& changed);
  void addBuff(Block& block, int32_t buffType, double value, int64_t playerID);
  void removeBuff(Block& block, int32_t buffType);

  // Messages in which everything is set but the header. After the last one nothing is said any more.
  template <class Message>
  void send(const Message& message, int64_t playerID) {
    deliver(new Message(message), Message::ID, playerID);
  }
  void deliver(PACKET_GAME_BASE* message, int32_t type, int64_t playerID);

  ingame_main* _inGame = nullptr;
  std::vector<std::shared_ptr<GameUser>> _users;  // by seat; the room may be left before the match is gone
  std::vector<Block> _blocks;
  std::map<int32_t, int64_t> _monopolies;  // who owns all cities of a colour group; -1: nobody
  int64_t _chargedTax = 0;
  int64_t _prisonBreakCharge = 0;
  int32_t _gameCycle = 25;
  bool _oneMoreTurn = false;
  int32_t _currentTurnSlot = -1;
  int32_t _cycleCriterionSlot = -1;  // whose turn begins a round
  Waiting waiting_ = Waiting::nothing;
  int32_t askedAbout_ = -1;
  float idleFor_ = 0;  // seconds in which who has the turn could have rolled
  int64_t _winner = -1;
};
