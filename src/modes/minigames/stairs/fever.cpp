// Quick steps in a row fill a gauge. In the fever that follows every tap climbs two steps, always the right
// way, the time stands still and the whole game runs faster.
#include "engine/world.h"
#include "modes/minigames/stairs/game_tab.h"
#include "ui/awaited_motions.h"
#include "ui/ui_root_ex.h"
#include "widgets/progress_bar.h"

namespace stairs {

void GameTab::countCombo() {
  const bool isInTime = comboRemainTime_ > 0;
  comboRemainTime_ = comboTime_;
  comboCount_ = isInTime ? comboCount_ + 1 : 0;
  if (isInTime && !isFever_) fillGauge();
  if (comboCount_ >= 2) showCombo();
}

void GameTab::fillGauge() {
  constexpr int32_t full = 100;
  currentFever_ = std::min(currentFever_ + feverAddPercentage_, full);
  if (currentFever_ == full) startFever();
  comboProgressBar_->setValue(float(currentFever_) / full);
}

void GameTab::showCombo() {
  combo_.end();
  comboPool_.hide();  // one number at a time
  const auto counter = comboPool_.pop("lack combo object");
  if (!counter) return;
  if (const auto number = counter->find("main/com_num"))
    number->get<widget::Label>()->setText(std::to_string(comboCount_));
  combo_ = screen_.start(hideLater(counter, 2));
}

void GameTab::setFever(bool flag) {
  engine::Time& time = engine::World::current().time;
  isFever_ = flag;
  time.scale = flag ? 1.5f : 1;
  if (flag)
    goDeadEffect_->setActive(false);
  else
    graceUntil_ = time.now + 1;
  for (const auto& one : buttons_) one->setActive(!flag);
  for (const auto& one : feverButtons_) one->setActive(flag);
  goFeverBackground_->setActive(flag);
  feverProgressBar_->object().setActive(flag);
  comboProgressBar_->object().setActive(!flag);
}

void GameTab::startFever() {
  feverCurrentTime_ = feverHoldTime_;
  setFever(true);
  screen_.start(PlayFeverDirection(), "PlayFeverDirection");
  board_.SetFever(true);
}

void GameTab::endFever() {
  setFever(false);
  currentFever_ = 0;
  comboProgressBar_->setValue(0);
  fever_->setActive(false);
  board_.SetFever(false);
}

engine::Routine GameTab::PlayFeverDirection() {
  fever_->setActive(true);
  co_await util::WaitAnimation(fever_, "lobby_minigame_fever_open");
  if (isFever_) playAnew(feverProgressBar_->object().get<engine::ClipPlayer>(), "lobby_minigame_fever");
}

// The second step of a tap. It waits for a pause to end, and doesn't come once the score has been told.
engine::Routine GameTab::FeverTouchHelper(int32_t index) {
  co_await engine::seconds(0.1);
  co_await engine::until([this] { return isGameOver_ || !isGameStop_; });
  if (isGameOver_ || !isSetUp_) co_return;
  CorrectMoveStep();
  CheckGoOut();
  co_await coPlayButtonEffect(index);
}

}  // namespace stairs
