// The rules server on this device: stands in for the game server in a match without a connection, for two who
// share the device and for the tutorial. It decides everything and says it in the game server's own messages,
// which it hands to the match controller.
//
// After GIVE_TURN and PAUSE_TURN (false) it waits for DiceProcess. Every offer that it makes (BUYOUT,
// BETTING, LOAN, ON_CROSS_BLOCK) waits for its answer, and only then TURN_END follows; the prison offer
// (SELECT_PRISON_BREAK_WAY) comes before the throw. What is played back says when the next turn may begin
// (NextTurn). An answer that nobody waits for changes nothing.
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

  void InitTestEnv();                 // the player and the room of a match on this device
  void SetInGame(ingame_main& main);  // loads the board, seats the players, gives the first turn

  void DiceProcess();  // the roll button of whoever has the turn
  void NextTurn();
  void GiveUp();  // of whoever has the turn

  // Answers to the offers.
  void BuyoutResultProcess(bool needBuyout, int32_t blockID);
  void BettingResultProcess(int32_t bettingType, int32_t blockID);  // 0 none, 1 or 2
  void LoanResultProcess(bool needLoan);
  void PrisonBreakResultProcess(bool byMoney);
  void CrossBlockProcess(bool enable);
  void UseSkillCard(int32_t skillID, int32_t targetBlockID, int64_t targetPlayerID);

  int32_t CurrentTurnSlot() const { return _currentTurnSlot; }
  int32_t GameCycle() const { return _gameCycle; }  // rounds left, the present one included
  bool IsOver() const { return _isOver; }
  const std::vector<Block>& Board() const { return _blocks; }  // by id

  void update() override;

 private:
  // What the player who has the turn is asked at the moment.
  enum class Offer { none, roll, prison, loan, buyout, betting, crossBlock };

  ingame_main* _inGame = nullptr;
  std::vector<Block> _blocks;
  std::map<int32_t, int64_t> _monopolies;  // who owns all cities of a colour group; -1: nobody
  int64_t _chargedTax = 0;
  int64_t _prisonBreakCharge = 0;
  int32_t _gameCycle = 25;
  bool _oneMoreTurn = false;
  int32_t _currentTurnSlot = -1;
  int32_t _cycleCriterionSlot = -1;
  bool _isOver = false;
};
