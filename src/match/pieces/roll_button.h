// The button that throws the dice: while it is held a gauge runs up and down, and where it stands when the
// button is let go says how strong the throw is.
#pragma once

#include <array>

#include "engine/object.h"
#include "match/pieces/roll_gauge.h"

class MatchStage;

class UIMessageRollBTN : public engine::Component {
 public:
  struct BTN_TYPE {
    enum Type : int32_t { DOUBLE, FORTUNE, MISERY, TRIPLE, SINGLE, SECOND, SECOND_MICRO, MAX };
  };
  // The names of their objects.
  static constexpr std::array<const char*, BTN_TYPE::MAX> kinds{"double", "fortune", "misery",      "triple",
                                                                "single", "second",  "second_micro"};

  void Init(MatchStage& stage);

  void VisibleUIRollBTN(bool active, int32_t btnType);
  void VisibleUIRollBTN_Type(int32_t btnType);
  bool IsActive() const { return object().active(); }
  engine::Ref<engine::Object> face() const { return current_.button; }
  float growth() const;                                // above 1 while it is held
  void Lock(bool on, std::string_view textKey) const;  // a lock lies over it, and says why
  void ShowLockText(bool on) const;
  bool IsLocked() const { return btnLock_ && btnLock_->active(); }

  int32_t MicroDice = 0;        // the range that the dice can be held to, 1 to 4; below 1: none
  bool OwnsSecondDice = false;  // who has none is offered no change
  void SetSecondDiceInfo(bool isSecond) { isSecond_ = isSecond; }  // stands for the second dice
  // Below 0: the player may change between both dice now; else why not.
  void EnableChangeButton(int32_t enableState);

  void OnPress();
  void OnRelease();
  void OnPressKeyboard();
  void OnReleaseKeyboard();
  void PressRoll();
  void ReleaseRoll();            // throws
  void Cancel();                 // lets go without a throw
  void ThrowDice(bool isForce);  // forced: as strong as chance has it

  void update() override;

 private:
  struct Kind {
    engine::Ref<engine::Object> root, button;
    RollGauge gauge;
  };
  Kind bind(std::string_view path) const;
  void showDiceNumbers(bool isActive, std::array<int32_t, 2> kinds, int32_t& shownInCycle);
  void followKey();
  bool isInReach() const;
  bool isFingerOnIt() const;
  void closeOtherPanels() const;

  engine::Ref<MatchStage> stage_;
  std::array<Kind, BTN_TYPE::MAX> btnList_;
  std::array<Kind, 4> microProgressBarList_;  // the narrower gauges of the plain button
  Kind current_;
  engine::Ref<engine::Object> btnLock_;
  int32_t showStatueDiceNumTurnCount_ = -1,
          showSpartaTrainerDiceNumTurnCount_ = -1;  // the round in which each was told last
  bool rollBtnPress_ = false, pressKey_ = false;    // it is held; by the key
  bool isSecond_ = false;
};
