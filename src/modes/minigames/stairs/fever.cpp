// Quick steps in a row fill a gauge. In the fever that follows every tap climbs two steps, always the right
// way, the time stands still and the whole game runs faster.
#include "engine/world.h"
#include "modes/minigames/stairs/game_tab.h"
#include "text/format.h"
#include "ui/awaited_motions.h"
#include "ui/ui_root_ex.h"
#include "widgets/progress_bar.h"

namespace stairs {

void GameTab::countCombo() {
  constexpr int32_t full = 100;
  if (_comboRemainTime > 0) {
    ++_comboCount;
    if (!_isFever) {
      _currentFever = std::min(_currentFever + _feverAddPercentage, full);
      if (_currentFever == full) startFever();
      _comboProgressBar->setValue(float(_currentFever) / full);
    }
    if (_comboCount >= 2) {
      combo_.end(), _comboPool.hide();  // one number at a time
      if (const auto counter = _comboPool.pop("lack combo object")) {
        if (const auto number = counter->find("main/com_num"))
          number->get<widget::Label>()->setText(std::to_string(_comboCount));
        combo_ = screen_.start(hideLater(counter, 2));
      }
    }
  } else {
    _comboCount = 0;
  }
  _comboRemainTime = _comboTime;
}

void GameTab::setFever(bool flag) {
  engine::Time& time = engine::World::current().time;
  _isFever = flag;
  time.scale = flag ? 1.5f : 1;
  if (flag)
    _goDeadEffect->setActive(false);
  else
    graceUntil_ = time.now + 1;
  for (const auto& one : buttons_) one->setActive(!flag);
  for (const auto& one : feverButtons_) one->setActive(flag);
  _goFeverBackground->setActive(flag);
  _feverProgressBar->object().setActive(flag);
  _comboProgressBar->object().setActive(!flag);
}

void GameTab::startFever() {
  _feverCurrentTime = _feverHoldTime;
  setFever(true);
  screen_.start(PlayFeverDirection(), "PlayFeverDirection");
  board_.SetFever(true);
}

void GameTab::endFever() {
  setFever(false);
  _currentFever = 0;
  _comboProgressBar->setValue(0);
  fever_->setActive(false);
  board_.SetFever(false);
}

engine::Routine GameTab::PlayFeverDirection() {
  fever_->setActive(true);
  co_await util::WaitAnimation(fever_, "lobby_minigame_fever_open");
  if (_isFever) playAnew(_feverProgressBar->object().get<engine::ClipPlayer>(), "lobby_minigame_fever");
}

// The second step of a tap. It waits for a pause to end, and doesn't come once the score has been told.
engine::Routine GameTab::FeverTouchHelper(int32_t index) {
  co_await engine::seconds(0.1);
  co_await engine::until([this] { return _isGameOver || !IsGameStop; });
  if (_isGameOver || !_initialized) co_return;
  CorrectMoveStep();
  CheckGoOut();
  co_await coPlayButtonEffect(index);
}

}  // namespace stairs
