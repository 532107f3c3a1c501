// Everything about dice in a match: whose roll buttons are shown and locked, the throw with its number and
// voices, doubles, and the time that a player has for it.
#pragma once

#include "engine/clip.h"
#include "engine/reactive.h"

class DiceManager;
class MatchStage;
class Player;
class UIMessageRollBTN;
struct P_GC_ADD_BUFF_TO_CHAR;
struct P_GC_GIVE_TURN;
struct P_GC_THROW_DICE;
struct TurnDice;

class dice_control : public engine::Component {
 public:
  engine::Property<int32_t> CurrentDiceCount{-1};  // how many are thrown this turn
  engine::Property<bool> IsRollBtnLock{false};
  int32_t AutoThrowCount = 0;      // turns in a row in which the time ran out
  bool UseMyTurnDirection = true;  // whether "your turn" is announced

  void Init(MatchStage& stage);       // with the buttons and the number, on the screen
  void Listen(const Player& player);  // and puts that player's dice ready

  bool DoubleDiceAtPrevTurn() const;
  void AllHideDice();

  // --- the roll button of who has the turn at this device
  void OnDiceButton(float gaugeValue, bool isForce);  // throws
  // `isForMapItem`: the lock says that a map's item is in use
  void ButtonLock(bool isLock, bool isForMapItem = false);  // not in a paused turn, nor while a card acts
  void SetLockBtnText(bool isActive) const;
  void ButtonEnable(bool enable);
  void ShowButtonForCount();  // after it has been put away
  void ChangeMainDice();
  void ChangeSecondDice();
  // A buff of who has the turn has come or gone. Where it decides about the second dice, the first are taken.
  void followBuff(int32_t enableSecondDice);
  void CheckDiceType(int32_t microCtrlValue, int64_t playerId);  // and shows the button that fits
  bool IsActive() const;
  const engine::Ref<UIMessageRollBTN>& GetUIMessageRollBTN() const { return current_; }

  void StopProcessLimitTime() { stop("ProcessLimitTime"); }

 private:
  void ChangeTurn(const P_GC_GIVE_TURN& turn);
  void ChangeBuff(const P_GC_ADD_BUFF_TO_CHAR& p);
  void prepareButtons(const Player& player, int32_t diceId, int32_t enableSecondDice,
                      int32_t activeDiceControl);
  void ChangeDiceCount();
  void ChangeSecondDiceButton() const;  // brings the button that changes between both dice up to date
  void showState();
  bool isHeldByChoice() const;
  void announceTurn(const Player& player);
  void OnGetTurn(const Player& player);
  void OnPauseTurn(const Player& player, bool bIs);
  engine::Routine ThrowDice(P_GC_THROW_DICE p);
  engine::Routine VisibleDiceNumAlert(P_GC_THROW_DICE p);
  void tellOfEscape(const Player& thrower) const;
  engine::Routine ProcessLimitTime();
  engine::Ref<UIMessageRollBTN> loadButton(const std::string& path) const;
  void use(const engine::Ref<UIMessageRollBTN>& button, int32_t secondDiceState);
  const engine::Ref<UIMessageRollBTN>& mainButton() const;  // plain, or with its narrower gauge
  int32_t secondDiceState() const;
  const TurnDice& turnDice() const;
  int32_t GetBtnType() const;
  int32_t typeForCount() const;

  engine::Ref<MatchStage> stage_;
  engine::Ref<DiceManager> diceManager_;
  engine::Ref<engine::Object> diceNumRoot_, myTurnAlert_;
  engine::Ref<engine::ClipPlayer> successControlAni_;
  engine::Ref<UIMessageRollBTN> rollBtn_, secondRollBtn_, microRollBtn_, current_;
  // As the players have heard it. The match pauses a turn before it is given, but a lock that is asked for as
  // the player gets the turn still has to hold.
  bool isPausedTurn_ = false;
};

// Over the board, while the player at this device has the second dice in the hand.
void showSecondDiceSign(const MatchStage& stage, bool on);
