// How a character is brought on, how long it has, and who comes next.
#include "app/application.h"
#include "core/sound_manager.h"
#include "data/records/rows_character.h"
#include "data/records/stars_of_grade.h"
#include "engine/log.h"
#include "engine/world.h"
#include "items/characters/grade_widgets.h"
#include "items/owned/character.h"
#include "modes/minigames/hub/players.h"
#include "modes/minigames/shared/mini_games.h"
#include "modes/minigames/stairs/game_tab.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/scene_message_ex.h"
#include "widgets/progress_bar.h"

namespace stairs {

namespace {

// A character has a second for each hit point.
int32_t secondsOf(const Character* character) {
  constexpr int32_t otherwise = 10, noGrade = -2;
  if (const int32_t points = character ? minigames::hitPoints(*character) : 0; points > 0) return points;
  const int32_t grade = character ? character->grade() : noGrade;
  engine::logWarning("character hp data is none" + std::to_string(starsOfGrade(grade)));
  return otherwise;
}

}  // namespace

// --- time

void GameTab::showTime() {
  const float left = std::max(timeLeft(), 0.0f);
  hpProgressBar_[Index()]->setValue(maxTime_ > 0 ? left / float(maxTime_) : 0);
  if (left < 5 && !isFever_) goDeadEffect_->setActive(true);
  const bool isShort = left < 5.1f && !isFever_;
  goClock_[Index()]->setActive(isShort);
  const int32_t second = isShort ? int32_t(left + 0.9f) : -1;
  if (second == shownSecond_) return;
  shownSecond_ = second;
  if (!isShort) return;
  clockTexts_[Index()]->setText(std::to_string(second));
  playAnew(goClock_[Index()]->get<engine::ClipPlayer>(), "ingame_popup_time_count_danger");
}

void GameTab::CheckTime() {
  showTime();
  if (timeLeft() >= 0) return;
  engine::log("Time Out!");
  playAnew(goGameCamera_->get<engine::ClipPlayer>(), "lobby_minigame_camera_timeover");
  endTurn(false);
}

// --- turns

void GameTab::endTurn(bool isFall) {
  items::hide(goDeadEffect_, goClock_[Index()]);
  climbers_.PlayAnimation(Index(), isFall ? Climbers::ANIMATION::SPEND_FINAL : Climbers::ANIMATION::LOSE);
  if (tryCount_ == Climbers::count) {
    endGame();
  } else {
    ++tryCount_;
    screen_.start(NextTry(isFall), "NextTry");
  }
  SetActiveButton(false);
}

engine::Routine GameTab::NextTry(bool back) {
  const InputHold hold;
  isGameStop_ = isBetweenTurns_ = true;
  co_await engine::seconds(1.5);
  if (back) {
    scroll(-offset(direction_), false);
    if (prevFlipFlag_) direction_ = opposite(direction_);
  }
  co_await StartCharacter(Index());
}

engine::Routine GameTab::StartCharacter(int32_t index) {
  InputHold hold;
  isGameStop_ = isBetweenTurns_ = true;
  const auto character = minigames::chosenCharacter(index);
  prepare(index, character.get());
  if (index == 0)
    for (int32_t i = 0; i < revealed; ++i) board_.Blocks[i].object().setActive(false);
  co_await engine::nextFrame();
  if (index == 0) co_await showStairs();
  co_await arrive(index);
  maxTime_ = secondsOf(character.get());
  playTime_ = 0;
  showTime();

  if (index == 0) {
    hold.release();
    co_await teach();
    hold = InputHold();
    start_ = NetworkProcess::Send_CG_MINIGAME_START(game);
  }
  SetActiveButton(true);
  goGo_->setActive(true);
  co_await engine::seconds(0.8);
  goGo_->setActive(false);
  playTime_ = 0;
  isGameStop_ = isBetweenTurns_ = false;
}

void GameTab::prepare(int32_t index, const Character* character) {
  const ITEM_CHARACTER* row = character ? character->characterInfo : nullptr;
  lblName_[index]->setText(row ? text::of(row->nameIndex.view()) : "");
  hpProgressBar_[index]->setValue(0);
  if (character) {
    ITEM_Star& stars = ITEM_Star::at(*stars_[index]);
    stars.Initialize(*character);
    stars.SetActiveBackground(false);
  }
  if (index == 0)
    for (const auto& slot : goSmallList_) slot->setActive(false);
  if (direction_ == DIRECTION::LEFT) climbers_.mirror(index);
  climbers_.bringOn(index);
  climbers_.show(index, false);
}

// The character is announced and appears on the stairs, while its time fills up.
engine::Routine GameTab::arrive(int32_t index) {
  constexpr const char* intros[] = {"lobby_minigame_player_first", "lobby_minigame_player_second",
                                    "lobby_minigame_player_third"};
  for (const auto& slot : goSmallList_) slot->setActive(true);
  co_await util::WaitAnimation(players_, intros[index]);

  climbers_.show(index, true);
  climbers_.PlayAnimation(index, Climbers::ANIMATION::WARP_CLOSE);
  const engine::Time& clock = engine::World::current().time;
  constexpr double filling = 0.55;
  for (const double start = clock.now; clock.now < start + filling; co_await engine::nextFrame())
    hpProgressBar_[index]->setValue(float((clock.now - start) / filling));
  climbers_.PlayAnimation(index, Climbers::ANIMATION::IDLE);
}

// One step after the other appears, while the best score counts up.
engine::Routine GameTab::showStairs() {
  constexpr double each = 0.05;
  SoundManager::PlayEffect("FX_MinigameStart");
  const int32_t score = best();
  const engine::Time& clock = engine::World::current().time;
  const double start = clock.now;
  for (int32_t i = 0; i < revealed; ++i) {
    board_.Blocks[i].object().setActive(true);
    board_.Blocks[i].PlayAnimation("lobby_minigame_block_start");
    lblBestStepCount_->setText(std::to_string(int64_t{score} * i / revealed));
    co_await engine::until([&] { return clock.now >= start + each * (i + 1); });
  }
  lblBestStepCount_->setText(std::to_string(score));
}

engine::Routine GameTab::teach() {
  SceneMessageEx* const scene = SceneMessageEx::current();
  if (!scene || !scene->ProcessTutorial("tutorial_minigame_play")) co_return;
  isTutorialStop_ = true;
  do co_await engine::seconds(0.1);
  while (isTutorialStop_ && IsGuideTutorialInProcess());
  isTutorialStop_ = false;
}

}  // namespace stairs
