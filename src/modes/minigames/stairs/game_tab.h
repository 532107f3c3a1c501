// The rules of the stairs. The left button climbs on, the right one turns and climbs. Who leaves the stairs
// or runs out of time gives place to the next of three. Quick steps fill the fever's gauge.
#pragma once

#include "app/input_hold.h"
#include "data/records/item_base.h"
#include "items/icons/item_parts.h"
#include "modes/minigames/stairs/background.h"
#include "modes/minigames/stairs/climbers.h"
#include "modes/minigames/stairs/stairs_board.h"

class UIRootEx;

namespace stairs {

class GameTab {
 public:
  GameTab(UIRootEx& screen, Board& board, Climbers& climbers);

  void Initialize();  // a new game, which begins by itself
  void Clear();
  void Update();
  void OnButton_btn_stop();  // pauses and goes on

  // --- what the servers tell
  void begun() { IsStarting = true; }
  void paused(bool isPause);
  void taught() { IsTutorialStop = false; }
  void rewarded(const REWARD_ITEM_INFO& item) { _rewardList.push_back(item); }
  void ExitGame();

  int32_t steps() const { return _stepCount; }
  bool IsFever() const { return _isFever; }
  bool isPlaying() const { return _initialized && !IsGameStop && !_isGameOver; }
  int32_t tryCount() const { return _tryCount; }
  float timeLeft() const { return float(_maxTime) - _playTime; }
  const MinigameBlock* CurrentBlock() const { return _currentBlock; }
  DIRECTION Direction() const { return _direction; }

 private:
  static constexpr int32_t revealed = 15;  // steps that appear one by one

  void bindOnce();
  Object* button(int32_t index) const;
  int32_t Index() const { return _tryCount - 1; }

  // --- taps and steps
  void OnButton(int32_t index, bool pressed);
  void MoveStep();
  void TurnAndMoveStep();
  void CorrectMoveStep();
  void CheckGoOut();
  void stepOn();
  void TakeItem();
  engine::Routine ItemMove(Ref<Object> effect);
  void scroll(engine::Vec3 step, bool isSmooth);
  void showSteps();
  void standOn(MinigameBlock& block);

  // --- time and turns
  void CheckTime();
  void showTime();
  void endTurn(bool isFall);
  void endGame();
  engine::Routine StartCharacter(int32_t index);
  engine::Routine showStairs();
  engine::Routine teach();
  engine::Routine NextTry(bool back);
  engine::Routine CoShowRewardPoup();
  void OnButton_btn_stop_quit();

  // --- fever
  void countCombo();
  void setFever(bool flag);
  void startFever();
  void endFever();
  engine::Routine FeverTouchHelper(int32_t index);
  engine::Routine PlayFeverDirection();

  // --- what is seen of it
  engine::Routine PlayStepEffect(Ref<Object> target);
  engine::Routine hideLater(Ref<Object> effect, double after);
  engine::Routine coPlayButtonEffect(int32_t index);
  void SetActiveButton(bool flag);

  UIRootEx& screen_;
  Board& board_;
  Climbers& climbers_;
  Map _map;
  Scroll blocks_;
  CameraKick camera_;

  MinigameBlock* _currentBlock = nullptr;
  DIRECTION _direction = DIRECTION::RIGHT;
  bool _initialized = false, _isInitialized = false, _isGameOver = false, _prevFlipFlag = false;
  bool IsGameStop = false, IsTutorialStop = false, IsStarting = false, isBetweenTurns_ = false;
  int32_t _tryCount = 1, _maxTime = 0, _stepCount = 0, _mapPhase = 0, RewardCount = 0;
  float _playTime = 0, _inputTime = 0;
  std::vector<REWARD_ITEM_INFO> _rewardList;

  static constexpr float _comboTime = 0.5f;
  float _comboRemainTime = 0, _feverCurrentTime = 0, _feverHoldTime = 0;
  int32_t _comboCount = 0, _feverAddPercentage = 0, _currentFever = 0;
  bool _isFever = false;
  double graceUntil_ = 0;  // taps still go the right way

  engine::RoutineHandle combo_;  // hides the number
  Pool _comboPool, _feverEffectPool, _itemEffectPool, _takeEffectPool, _stepEffectPool;

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  using Bar = Bound<widget::ProgressBar>;
  Part maps_, _goGameCamera, _goPoolRoot, _goItemPosition, comboPlace_, _goGo, _goDeadEffect,
      _goFeverBackground, _goFeverGauge, fever_, _goStopPopup, players_, rewardPlace_, step_, rewardCounter_,
      stop_, resume_, quit_;
  Label _lblStepCount, _lblRewardCount, _lblBestStepCount;
  Bar _feverProgressBar, _comboProgressBar;
  BoundList<Object> _goSmallList, _goClock, stars_, buttons_, feverButtons_;
  BoundList<widget::Texture> _itemSmallList;
  BoundList<widget::ProgressBar> _hpProgressBar;
  BoundList<widget::Label> _lblName, clockTexts_;
  int32_t shownSecond_ = -1;
};

}  // namespace stairs
