#include "modes/minigames/stairs/game_tab.h"

#include "app/content_records.h"
#include "app/game_global.h"
#include "app/mini_game_requests.h"
#include "core/sound_manager.h"
#include "data/records/rows_minigame.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/log.h"
#include "engine/world.h"
#include "modes/minigames/shared/reward_popup.h"
#include "text/format.h"
#include "ui/gui_manager.h"
#include "ui/hud_switch.h"
#include "ui/ui_root_ex.h"
#include "widgets/grid.h"
#include "widgets/progress_bar.h"

namespace stairs {

namespace {

enum Button { climb, turnAndClimb, feverLeft, feverRight };

void putOn(Object& block, Object& effect, float size = 1) {
  effect.setParent(&block, false);
  effect.setPosition({0, 0, -1});
  effect.setScale({size, size, 1});
}

}  // namespace

int32_t GameTab::best() { return miniGames().MinigameScore(game); }

GameTab::GameTab(UIRootEx& screen, Board& board, Climbers& climbers)
    : screen_(screen),
      board_(board),
      climbers_(climbers),
      maps_(&screen, "Anchor/game/map_layer/map_pivot/maps"),
      goGameCamera_(&screen, "game_game_camera"),
      goPoolRoot_(&screen, "pools"),
      goItemPosition_(&screen, "Anchor/game/ui_layer/item_position"),
      comboPlace_(&screen, "Anchor/game/ui_layer/combo"),
      goGo_(&screen, "Anchor/game/ui_layer/start_alert/go"),
      goDeadEffect_(&screen, "Anchor/game/ui_layer/eff_before_dead"),
      goFeverBackground_(&screen, "Anchor/game/game_layer/eff_fever_bg"),
      goFeverGauge_(&screen, "AnchorBottom/ui_bottom/fever_gauge"),
      fever_(&screen, "AnchorBottom/ui_bottom/fever_gauge/fever"),
      goStopPopup_(&screen, "AnchorTop/ui_top/stop_popup"),
      players_(&screen, "AnchorTop/ui_top/player"),
      rewardPlace_(&screen, "Anchor/game/reward_popup"),
      step_(&screen, "Anchor/game/ui_layer/step"),
      rewardCounter_(&screen, "AnchorTop/ui_top/reward_count"),
      stop_(&screen, "AnchorTop/ui_top/btn_stop"),
      resume_(&screen, "AnchorTop/ui_top/stop_popup/btn_ok"),
      quit_(&screen, "AnchorTop/ui_top/stop_popup/btn_cancel"),
      lblStepCount_(&screen, "Anchor/game/ui_layer/step/num"),
      lblRewardCount_(&screen, "AnchorTop/ui_top/reward_count/num"),
      lblBestStepCount_(&screen, "AnchorTop/ui_top/best_count/num"),
      feverProgressBar_(&screen, "AnchorBottom/ui_bottom/fever_gauge/fever_progress"),
      comboProgressBar_(&screen, "AnchorBottom/ui_bottom/fever_gauge/combo_progress"),
      goSmallList_(&screen, "AnchorTop/ui_top/player/player_0{1..3}"),
      goClock_(&screen, "Anchor/game/game_layer/character_pivot{1..3}/ani_main/time_count"),
      stars_(&screen, "AnchorTop/ui_top/player/player_0{1..3}/progress/PI_ICON"),
      buttons_(&screen, "AnchorBottom/ui_bottom/btn_{1..2}"),
      feverButtons_(&screen, "AnchorBottom/ui_bottom/btn_fever/btn_{3..4}"),
      itemSmallList_(&screen, "AnchorTop/ui_top/player/player_0{1..3}/player_texture"),
      hpProgressBar_(&screen, "AnchorTop/ui_top/player/player_0{1..3}/progress"),
      lblName_(&screen, "AnchorTop/ui_top/player/player_0{1..3}/progress/name"),
      clockTexts_(&screen, "Anchor/game/game_layer/character_pivot{1..3}/ani_main/time_count/time_num") {}

// --- a new game

void GameTab::bindOnce() {
  if (isBound_) return;
  isBound_ = true;
  for (int32_t i = climb; i <= feverRight; ++i)
    widget::Listener::of(*button(i))
        .press.set([this, i](Object&, bool down) { OnButton(i, down); }, &screen_);
  items::onTap(*stop_, screen_, [this] { OnButton_btn_stop(); });
  items::onTap(*resume_, screen_, [this] { OnButton_btn_stop(); });
  items::onTap(*quit_, screen_, [this] { OnButton_btn_stop_quit(); });
  const std::string effects = "Effect/Prefab/ingame/";
  comboPool_.fill(20, "Prefab/minigame/MINIGAME_COMBO", *comboPlace_);
  itemEffectPool_.fill(5, effects + "eff_minigame_item_tail", *goItemPosition_);
  feverEffectPool_.fill(20, effects + "eff_minigame_ch_tail", *goPoolRoot_);
  takeEffectPool_.fill(5, effects + "eff_minigame_get_item", *goPoolRoot_);
  stepEffectPool_.fill(20, effects + "eff_minigame_push_block", *goPoolRoot_);
}

void GameTab::Initialize() {
  showHud()(false);
  if (board_.Blocks.size() < size_t(MAX_BLOCK))
    return ExitGame();  // its template is missing, as the log tells
  bindOnce();
  map_.Initialize(*maps_);
  blocks_.Reset(board_.GoBlockPivot);
  climbers_.Reset();
  standOn(board_.Blocks.front());
  direction_ = DIRECTION::RIGHT;
  for (const Pool* pool :
       {&comboPool_, &feverEffectPool_, &itemEffectPool_, &takeEffectPool_, &stepEffectPool_})
    pool->hide();
  for (int32_t i = 0; i < Climbers::count; ++i) {
    itemSmallList_[i]->setPath(minigames::portraitOf(minigames::chosenCharacter(i).get()));
    goSmallList_[i]->setActive(true);
    goClock_[i]->setActive(false);
  }
  items::hide(fever_, goDeadEffect_, goGo_, goStopPopup_, rewardPlace_);
  goFeverGauge_->setActive(true);
  tryCount_ = 1;
  stepCount_ = 0;
  mapPhase_ = 0;
  playTime_ = inputTime_ = 0;
  prevFlipFlag_ = isGameOver_ = false;
  lblRewardCount_->setText("x 0");
  showSteps();

  feverAddPercentage_ = tables().GetUiDefineValue(UIDefine::TYPE::MINIGAME_FEVER_ADD_PERCENTAGE);
  feverHoldTime_ = float(tables().GetUiDefineValue(UIDefine::TYPE::MINIGAME_FEVER_HOLD_TIME)) * 0.001f;
  comboRemainTime_ = feverCurrentTime_ = 0;
  comboCount_ = currentFever_ = 0;
  comboProgressBar_->setValue(0);
  setFever(false);
  board_.RecycleCloud(currentBlock_);
  screen_.start(StartCharacter(0), "StartCharacter");
  isSetUp_ = true;
  SoundManager::Play({.soundName = "Sound/BGM_Minigame", .isBGM = true, .isFadeOut = true});
}

void GameTab::Clear() {
  isSetUp_ = hasBegun_ = isGameStop_ = isTutorialStop_ = false;
  start_ = {};
  rewardCount_ = 0;
  rewardList_.clear();
}

// Who is led elsewhere, by an invitation or to a contest's match, keeps what has been reached.
void GameTab::leave() {
  if (!hasBegun_ || isGameOver_) return;
  if (goStopPopup_->active()) NetworkProcess::Send_CG_MINIGAME_PAUSE(false);
  NetworkProcess::Send_CG_MINIGAME_END(stepCount_, game);
}

void GameTab::ExitGame() {
  isSetUp_ = false;
  map_.Reset();
  blocks_.Reset(board_.GoBlockPivot);
  SoundManager::StopBGM();
  SoundManager::PlayLobbyBGM();
  global().ChangeScene(GameGlobal::SCENE::SCENE_MINIGAME);
}

// --- each frame

void GameTab::Update() {
  if (!isSetUp_) return;
  const float seconds = engine::World::current().time.frame;
  map_.update(seconds);
  blocks_.update(seconds);
  camera_.update(seconds);
  if (isPlaying() && GUIManager::openPopups() > 0)
    OnButton_btn_stop();  // somebody invites, or an offer opens
  if (!isPlaying()) return;
  CheckTime();
  if (!isPlaying()) return;
  comboRemainTime_ -= seconds;
  inputTime_ -= seconds;
  if (!isFever_) {
    playTime_ += seconds;
    return;
  }
  feverCurrentTime_ = std::max(feverCurrentTime_ - seconds, 0.0f);
  feverProgressBar_->setValue(feverHoldTime_ > 0 ? feverCurrentTime_ / feverHoldTime_ : 0);
  if (feverCurrentTime_ <= 0) endFever();
}

// --- taps

Object* GameTab::button(int32_t index) const {
  return index < feverLeft ? &*buttons_[index] : &*feverButtons_[index - feverLeft];
}

void GameTab::OnButton(int32_t index, bool pressed) {
  if (!pressed || !isPlaying() || inputTime_ >= 0) return;
  const bool turns = index == turnAndClimb || index == feverRight;
  inputTime_ = turns ? MAX_INPUT_TIME : 0.008f;
  const bool isCorrected = isFever_ || engine::World::current().time.now < graceUntil_;
  if (isFever_) screen_.start(FeverTouchHelper(index), "FeverTouchHelper");
  if (isCorrected)
    CorrectMoveStep();
  else if (turns)
    TurnAndMoveStep();
  else
    MoveStep();
  CheckGoOut();
  screen_.start(coPlayButtonEffect(index));
}

void GameTab::TurnAndMoveStep() {
  climbers_.mirror(Index());
  direction_ = opposite(direction_);
  MoveStep();
  prevFlipFlag_ = true;
}

void GameTab::CorrectMoveStep() {
  if (currentBlock_->Direction() == direction_)
    MoveStep();
  else
    TurnAndMoveStep();
}

void GameTab::MoveStep() {
  constexpr int32_t recycledEach = 30;
  if (stepCount_ == 0) board_.passed.clear();
  if (stepCount_ % recycledEach == 0)
    board_.RecycleBlock(isFever_);
  else if (board_.track.BlockIndex() - stepCount_ < MAX_BLOCK)
    board_.track.CreateBlockTree();
  climbers_.walk(Index());
  scroll(offset(direction_), true);
  camera_.start(*goGameCamera_, direction_);
  ++stepCount_;
  playAnew(step_->get<engine::ClipPlayer>(), "lobby_minigame_step");
  showSteps();
  prevFlipFlag_ = false;
}

void GameTab::scroll(engine::Vec3 step, bool isSmooth) {
  map_.MoveCharacter(step, isSmooth);
  blocks_.move(step, isSmooth);
  const int32_t phase = int32_t(blocks_.target().y / MinigameCloud::CloudSize.y);
  if (phase == mapPhase_) return;
  mapPhase_ = phase;
  board_.RecycleCloud(currentBlock_);
}

void GameTab::showSteps() {
  lblStepCount_->setText(std::to_string(stepCount_));
  lblBestStepCount_->setText(std::to_string(std::max(best(), stepCount_)));
}

void GameTab::standOn(MinigameBlock& block) {
  currentBlock_ = &block;
  climbers_.standOn(block);
}

void GameTab::CheckGoOut() {
  if (currentBlock_->Direction() == direction_ && currentBlock_->Next) return stepOn();
  --stepCount_;
  showSteps();
  engine::log("Went Out!");
  playAnew(goGameCamera_->get<engine::ClipPlayer>(), "lobby_minigame_camera_out");
  endTurn(true);
}

void GameTab::stepOn() {
  board_.passed.push_back(currentBlock_);
  countCombo();
  if (isFever_) {
    if (const auto effect = feverEffectPool_.pop("lack fever effect object")) {
      putOn(currentBlock_->object(), *effect, 0.007f);
      screen_.start(hideLater(effect, 1));
    }
  } else {
    screen_.start(PlayStepEffect(currentBlock_->Next->object()));
  }
  standOn(*currentBlock_->Next);
  currentBlock_->PlayAnimation("lobby_minigame_block_bound");
  if (currentBlock_->hasItem()) TakeItem();
}

// --- items

void GameTab::TakeItem() {
  ++rewardCount_;
  lblRewardCount_->setText(text::format("x {0}", rewardCount_));
  currentBlock_->takeItem()->setActive(false);
  if (const auto effect = takeEffectPool_.pop("lack fever effect object")) {
    putOn(currentBlock_->object(), *effect);
    screen_.start(hideLater(effect, 1));
  }
  if (const auto effect = itemEffectPool_.pop("lack fever effect object")) {
    effect->setPosition({});
    screen_.start(ItemMove(effect));
  }
  NetworkProcess::Send_CG_MINIGAME_REWARD(game, stepCount_);
}

engine::Routine GameTab::ItemMove(Ref<Object> effect) {
  constexpr float duration = 1;
  const engine::Time& time = engine::World::current().time;
  if (const auto tail = effect->find("ani_tr"))
    playAnew(tail->get<engine::ClipPlayer>(), "anim_minigame_item_trail");
  for (float elapsed = 0; elapsed <= duration; co_await engine::nextFrame()) {
    if (!effect) co_return;
    elapsed += time.frame;
    const engine::Vec3 goal = rewardCounter_->worldPosition();
    engine::Vec3 place = engine::lerp(goal, effect->worldPosition(), wayLeft(elapsed / duration, time.frame));
    place.z = 0;
    effect->setWorldPosition(place);
  }
  if (effect) effect->setActive(false);
  const auto& boxes = tables()._minigameRewardBoxList;
  if (rewardCount_ < 1 || boxes.empty()) co_return;
  const MinigameRewardBox& box = boxes[std::min(size_t(rewardCount_), boxes.size() - 1)];
  playAnew(rewardCounter_->get<engine::ClipPlayer>(), text::format("lobby_minigame_get_item{0}", box.grade));
}

// --- pause and end

void GameTab::OnButton_btn_stop() {
  if (!hasBegun_ || isGameOver_ || isBetweenTurns_) return;
  isGameStop_ = !isGameStop_;
  goStopPopup_->setActive(isGameStop_);
  NetworkProcess::Send_CG_MINIGAME_PAUSE(isGameStop_);
}

void GameTab::OnButton_btn_stop_quit() {
  if (isGameOver_ || !isGameStop_) return;
  climbers_.PlayAnimation(Index(), Climbers::ANIMATION::LOSE);
  if (isFever_) endFever();
  isGameStop_ = false;
  goStopPopup_->setActive(false);
  NetworkProcess::Send_CG_MINIGAME_PAUSE(false);
  endGame();
}

void GameTab::endGame() {
  isGameOver_ = true;
  engine::log("GameOver!");
  NetworkProcess::Send_CG_MINIGAME_END(stepCount_, game);
  screen_.start(CoShowRewardPoup(), "CoShowRewardPoup");
}

engine::Routine GameTab::CoShowRewardPoup() {
  const InputHold hold;
  co_await engine::seconds(2);
  goFeverGauge_->setActive(false);
  rewardPlace_->setActive(true);
  GUIminigameReward::at(*rewardPlace_).Show({game, stepCount_, rewardList_}, [this] { ExitGame(); });
}

// --- small effects

engine::Routine GameTab::hideLater(Ref<Object> effect, double after) {
  co_await engine::seconds(after);
  if (effect) effect->setActive(false);
}

engine::Routine GameTab::PlayStepEffect(Ref<Object> target) {
  co_await engine::seconds(0.05);
  const auto effect = target ? stepEffectPool_.pop("lack fever effect object") : nullptr;
  if (!effect) co_return;
  putOn(*target, *effect);
  co_await hideLater(effect, 1);
}

engine::Routine GameTab::coPlayButtonEffect(int32_t index) {
  const auto effect = button(index)->find("eff_push_btn");
  if (!effect) co_return;
  effect->setActive(true);
  co_await hideLater(effect, 0.1);
}

void GameTab::SetActiveButton(bool flag) {
  const std::string way = flag ? "in" : "out";
  playAnew(buttons_[0]->get<engine::ClipPlayer>(), "lobby_minigame_btn_left_" + way);
  playAnew(buttons_[1]->get<engine::ClipPlayer>(), "lobby_minigame_btn_right_" + way);
}

}  // namespace stairs
