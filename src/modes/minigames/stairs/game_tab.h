// The rules of the stairs. The left button climbs on, the right one turns and climbs. Who leaves the stairs
// or runs out of time gives place to the next of three. Quick steps fill the fever's gauge.
#pragma once

#include "app/input_hold.h"
#include "data/records/define_types.h"
#include "data/records/item_base.h"
#include "items/icons/item_parts.h"
#include "modes/minigames/stairs/background.h"
#include "modes/minigames/stairs/climbers.h"
#include "modes/minigames/stairs/stairs_board.h"
#include "net/game/wire.h"

class Character;
class UIRootEx;

namespace stairs {

class GameTab {
 public:
  GameTab(UIRootEx& screen, Board& board, Climbers& climbers);

  void Initialize();  // a new game, which begins by itself
  void leave();
  void Clear();
  void Update();
  void OnButton_btn_stop();  // pauses and goes on

  // --- what the servers tell
  void begun() { hasBegun_ = true; }
  bool isRefused() const { return start_ && start_.state()->stage == net::Sent::Stage::failed; }
  void taught() { isTutorialStop_ = false; }
  void rewarded(const REWARD_ITEM_INFO& item) { rewardList_.push_back(item); }
  void ExitGame();

  int32_t steps() const { return stepCount_; }
  bool IsFever() const { return isFever_; }
  bool isPlaying() const { return isSetUp_ && !isGameStop_ && !isGameOver_; }
  int32_t tryCount() const { return tryCount_; }
  float timeLeft() const { return float(maxTime_) - playTime_; }
  const MinigameBlock* CurrentBlock() const { return currentBlock_; }
  DIRECTION Direction() const { return direction_; }

 private:
  static constexpr int32_t revealed = 15;  // steps that appear one by one
  static constexpr int32_t game = Define::MINIGAME_TYPE::tabtab;
  static int32_t best();  // the player's highest score so far

  void bindOnce();
  Object* button(int32_t index) const;
  int32_t Index() const { return tryCount_ - 1; }

  // --- taps and steps
  void OnButton(int32_t index, bool pressed);
  void MoveStep();
  void TurnAndMoveStep();
  void CorrectMoveStep();
  void CheckGoOut();  // steps on, or ends the turn of who has left the stairs
  void stepOn();
  void TakeItem();
  engine::Routine ItemMove(Ref<Object> effect);
  void scroll(engine::Vec3 step, bool isSmooth);
  void showSteps();
  void standOn(MinigameBlock& block);

  // --- time and turns
  void CheckTime();  // shows it, and ends the turn when none is left
  void showTime();
  void endTurn(bool isFall);
  void endGame();
  engine::Routine StartCharacter(int32_t index);
  void prepare(int32_t index, const Character* character);
  engine::Routine arrive(int32_t index);
  engine::Routine showStairs();
  engine::Routine teach();
  engine::Routine NextTry(bool back);
  engine::Routine CoShowRewardPoup();
  void OnButton_btn_stop_quit();

  // --- fever
  void countCombo();
  void fillGauge();
  void showCombo();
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
  Map map_;
  Scroll blocks_;
  CameraKick camera_;

  MinigameBlock* currentBlock_ = nullptr;
  DIRECTION direction_ = DIRECTION::RIGHT;
  bool isSetUp_ = false, isBound_ = false, isGameOver_ = false, prevFlipFlag_ = false;
  bool isGameStop_ = false, isTutorialStop_ = false, isBetweenTurns_ = false;
  net::Sent start_;  // the request for a game
  bool hasBegun_ = false;
  int32_t tryCount_ = 1, maxTime_ = 0, stepCount_ = 0, mapPhase_ = 0, rewardCount_ = 0;
  float playTime_ = 0, inputTime_ = 0;
  std::vector<REWARD_ITEM_INFO> rewardList_;

  static constexpr float comboTime_ = 0.5f;
  float comboRemainTime_ = 0, feverCurrentTime_ = 0, feverHoldTime_ = 0;
  int32_t comboCount_ = 0, feverAddPercentage_ = 0, currentFever_ = 0;
  bool isFever_ = false;
  double graceUntil_ = 0;  // until then taps still go the right way

  engine::RoutineHandle combo_;  // hides the number
  Pool comboPool_, feverEffectPool_, itemEffectPool_, takeEffectPool_, stepEffectPool_;

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  using Bar = Bound<widget::ProgressBar>;
  Part maps_, goGameCamera_, goPoolRoot_, goItemPosition_, comboPlace_, goGo_, goDeadEffect_,
      goFeverBackground_, goFeverGauge_, fever_, goStopPopup_, players_, rewardPlace_, step_, rewardCounter_,
      stop_, resume_, quit_;
  Label lblStepCount_, lblRewardCount_, lblBestStepCount_;
  Bar feverProgressBar_, comboProgressBar_;
  BoundList<Object> goSmallList_, goClock_, stars_, buttons_, feverButtons_;
  BoundList<widget::Texture> itemSmallList_;
  BoundList<widget::ProgressBar> hpProgressBar_;
  BoundList<widget::Label> lblName_, clockTexts_;
  int32_t shownSecond_ = -1;
};

}  // namespace stairs
