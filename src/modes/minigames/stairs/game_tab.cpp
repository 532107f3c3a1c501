#include "modes/minigames/stairs/game_tab.h"

#include <cmath>

#include "app/content_records.h"
#include "app/game_global.h"
#include "app/mini_game_requests.h"
#include "core/sound_manager.h"
#include "data/records/define_types.h"
#include "data/records/rows_character.h"
#include "data/records/rows_minigame.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/log.h"
#include "engine/world.h"
#include "items/owned/character.h"
#include "modes/minigames/shared/reward_popup.h"
#include "text/string_manager.h"
#include "ui/hud_switch.h"
#include "ui/ui_root_ex.h"
#include "widgets/grid.h"
#include "widgets/progress_bar.h"

namespace stairs {

namespace {

constexpr int32_t game = Define::MINIGAME_TYPE::tabtab;
enum Button { climb, turnAndClimb, feverLeft, feverRight };

int32_t best() { return miniGames().MinigameScore(game); }

}  // namespace

GameTab::GameTab(UIRootEx& screen, Board& board, Climbers& climbers)
    : screen_(screen),
      board_(board),
      climbers_(climbers),
      maps_(&screen, "Anchor/game/map_layer/map_pivot/maps"),
      _goGameCamera(&screen, "game_game_camera"),
      _goPoolRoot(&screen, "pools"),
      _goItemPosition(&screen, "Anchor/game/ui_layer/item_position"),
      comboPlace_(&screen, "Anchor/game/ui_layer/combo"),
      _goGo(&screen, "Anchor/game/ui_layer/start_alert/go"),
      _goDeadEffect(&screen, "Anchor/game/ui_layer/eff_before_dead"),
      _goFeverBackground(&screen, "Anchor/game/game_layer/eff_fever_bg"),
      _goFeverGauge(&screen, "AnchorBottom/ui_bottom/fever_gauge"),
      fever_(&screen, "AnchorBottom/ui_bottom/fever_gauge/fever"),
      _goStopPopup(&screen, "AnchorTop/ui_top/stop_popup"),
      players_(&screen, "AnchorTop/ui_top/player"),
      rewardPlace_(&screen, "Anchor/game/reward_popup"),
      step_(&screen, "Anchor/game/ui_layer/step"),
      rewardCounter_(&screen, "AnchorTop/ui_top/reward_count"),
      stop_(&screen, "AnchorTop/ui_top/btn_stop"),
      resume_(&screen, "AnchorTop/ui_top/stop_popup/btn_ok"),
      quit_(&screen, "AnchorTop/ui_top/stop_popup/btn_cancel"),
      _lblStepCount(&screen, "Anchor/game/ui_layer/step/num"),
      _lblRewardCount(&screen, "AnchorTop/ui_top/reward_count/num"),
      _lblBestStepCount(&screen, "AnchorTop/ui_top/best_count/num"),
      _feverProgressBar(&screen, "AnchorBottom/ui_bottom/fever_gauge/fever_progress"),
      _comboProgressBar(&screen, "AnchorBottom/ui_bottom/fever_gauge/combo_progress"),
      _goSmallList(&screen, "AnchorTop/ui_top/player/player_0{1..3}"),
      _goClock(&screen, "Anchor/game/game_layer/character_pivot{1..3}/ani_main/time_count"),
      stars_(&screen, "AnchorTop/ui_top/player/player_0{1..3}/progress/PI_ICON"),
      buttons_(&screen, "AnchorBottom/ui_bottom/btn_{1..2}"),
      feverButtons_(&screen, "AnchorBottom/ui_bottom/btn_fever/btn_{3..4}"),
      _itemSmallList(&screen, "AnchorTop/ui_top/player/player_0{1..3}/player_texture"),
      _hpProgressBar(&screen, "AnchorTop/ui_top/player/player_0{1..3}/progress"),
      _lblName(&screen, "AnchorTop/ui_top/player/player_0{1..3}/progress/name"),
      clockTexts_(&screen, "Anchor/game/game_layer/character_pivot{1..3}/ani_main/time_count/time_num") {}

// --- a new game

void GameTab::bindOnce() {
  if (std::exchange(_isInitialized, true)) return;
  for (int32_t i = climb; i <= feverRight; ++i)
    widget::Listener::of(*button(i))
        .press.set([this, i](Object&, bool down) { OnButton(i, down); }, &screen_);
  items::onTap(*stop_, screen_, [this] { OnButton_btn_stop(); });
  items::onTap(*resume_, screen_, [this] { OnButton_btn_stop(); });
  items::onTap(*quit_, screen_, [this] { OnButton_btn_stop_quit(); });
  const std::string effects = "Effect/Prefab/ingame/";
  _comboPool.fill(20, "Prefab/minigame/MINIGAME_COMBO", *comboPlace_);
  _itemEffectPool.fill(5, effects + "eff_minigame_item_tail", *_goItemPosition);
  _feverEffectPool.fill(20, effects + "eff_minigame_ch_tail", *_goPoolRoot);
  _takeEffectPool.fill(5, effects + "eff_minigame_get_item", *_goPoolRoot);
  _stepEffectPool.fill(20, effects + "eff_minigame_push_block", *_goPoolRoot);
}

void GameTab::Initialize() {
  showHud()(false);
  if (board_.Blocks.size() < size_t(MAX_BLOCK))
    return ExitGame();  // its template is missing, as the log tells
  bindOnce();
  _map.Initialize(*maps_);
  blocks_.Reset(board_.GoBlockPivot);
  climbers_.Reset();
  standOn(board_.Blocks.front()), _direction = DIRECTION::RIGHT;
  for (const Pool* pool :
       {&_comboPool, &_feverEffectPool, &_itemEffectPool, &_takeEffectPool, &_stepEffectPool})
    pool->hide();
  for (int32_t i = 0; i < Climbers::count; ++i) {
    const auto character = Climbers::chosen(i);
    const ITEM_CHARACTER* row = character ? character->characterInfo : nullptr;
    _itemSmallList[i]->setPath(row ? StringManager::GetFullTextureName(Define::ITEM_TYPE::ITEM_TYPE_CHARACTER,
                                                                       row->portraitName.view(),
                                                                       row->itemInfoID)
                                   : "");
    _goSmallList[i]->setActive(true), _goClock[i]->setActive(false);
  }
  items::hide(fever_, _goDeadEffect, _goGo, _goStopPopup);
  _goFeverGauge->setActive(true);
  _tryCount = 1, _stepCount = 0, _mapPhase = 0;
  _playTime = _inputTime = 0, _prevFlipFlag = _isGameOver = false;
  _lblRewardCount->setText("x 0");
  showSteps();

  const DataManager& tables = DataManager::get();
  _feverAddPercentage = tables.GetUiDefineValue(UIDefine::TYPE::MINIGAME_FEVER_ADD_PERCENTAGE);
  _feverHoldTime = float(tables.GetUiDefineValue(UIDefine::TYPE::MINIGAME_FEVER_HOLD_TIME)) * 0.001f;
  _comboRemainTime = _feverCurrentTime = 0, _comboCount = _currentFever = 0;
  _comboProgressBar->setValue(0);
  setFever(false);
  board_.RecycleCloud(_currentBlock);
  screen_.start(StartCharacter(0), "StartCharacter");
  _initialized = true;
  SoundManager::Play({.soundName = "Sound/BGM_Minigame", .isBGM = true, .isFadeOut = true});
}

void GameTab::Clear() {
  _initialized = IsStarting = IsGameStop = IsTutorialStop = false;
  RewardCount = 0, _rewardList.clear();
}

void GameTab::ExitGame() {
  _initialized = false;
  _map.Reset(), blocks_.Reset(board_.GoBlockPivot);
  SoundManager::StopBGM(), SoundManager::PlayLobbyBGM();
  GameGlobal::Instance().ChangeScene(GameGlobal::SCENE::SCENE_MINIGAME);
}

// --- each frame

void GameTab::Update() {
  if (!_initialized) return;
  const float seconds = engine::World::current().time.frame;
  _map.update(seconds), blocks_.update(seconds), camera_.update(seconds);
  if (!isPlaying()) return;
  CheckTime();
  if (!isPlaying()) return;
  _comboRemainTime -= seconds, _inputTime -= seconds;
  if (!_isFever) {
    _playTime += seconds;
    return;
  }
  _feverCurrentTime = std::max(_feverCurrentTime - seconds, 0.0f);
  _feverProgressBar->setValue(_feverHoldTime > 0 ? _feverCurrentTime / _feverHoldTime : 0);
  if (_feverCurrentTime <= 0) endFever();
}

// --- taps

Object* GameTab::button(int32_t index) const {
  return index < feverLeft ? &*buttons_[index] : &*feverButtons_[index - feverLeft];
}

void GameTab::OnButton(int32_t index, bool pressed) {
  if (!pressed || !isPlaying() || _inputTime >= 0) return;
  const bool turns = index == turnAndClimb || index == feverRight;
  _inputTime = turns ? MAX_INPUT_TIME : 0.008f;
  const bool isCorrected = _isFever || engine::World::current().time.now < graceUntil_;
  if (_isFever) screen_.start(FeverTouchHelper(index), "FeverTouchHelper");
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
  climbers_.mirror(Index()), _direction = opposite(_direction);
  MoveStep();
  _prevFlipFlag = true;
}

void GameTab::CorrectMoveStep() { _currentBlock->Direction() == _direction ? MoveStep() : TurnAndMoveStep(); }

void GameTab::MoveStep() {
  constexpr int32_t recycledEach = 30;
  if (_stepCount == 0) board_.passed.clear();
  if (_stepCount % recycledEach == 0)
    board_.RecycleBlock(_isFever);
  else if (board_.track.BlockIndex() - _stepCount < MAX_BLOCK)
    board_.track.CreateBlockTree();
  climbers_.walk(Index());
  scroll(offset(_direction), true);
  camera_.start(*_goGameCamera, _direction);
  ++_stepCount;
  playAnew(step_->get<engine::ClipPlayer>(), "lobby_minigame_step");
  showSteps();
  _prevFlipFlag = false;
}

void GameTab::scroll(engine::Vec3 step, bool isSmooth) {
  _map.MoveCharacter(step, isSmooth);
  blocks_.move(step, isSmooth);
  const int32_t phase = int32_t(blocks_.target().y / MinigameCloud::CloudSize.y);
  if (std::exchange(_mapPhase, phase) != phase) board_.RecycleCloud(_currentBlock);
}

void GameTab::showSteps() {
  _lblStepCount->setText(std::to_string(_stepCount));
  _lblBestStepCount->setText(std::to_string(std::max(best(), _stepCount)));
}

void GameTab::standOn(MinigameBlock& block) {
  _currentBlock = &block;
  climbers_.standOn(block);
}

void GameTab::CheckGoOut() {
  if (_currentBlock->Direction() == _direction && _currentBlock->Next) return stepOn();
  --_stepCount;
  showSteps();
  engine::log("Went Out!");
  playAnew(_goGameCamera->get<engine::ClipPlayer>(), "lobby_minigame_camera_out");
  endTurn(true);
}

void GameTab::stepOn() {
  board_.passed.push_back(_currentBlock);
  countCombo();
  if (_isFever) {
    if (const auto effect = _feverEffectPool.pop("lack fever effect object")) {
      effect->setParent(&_currentBlock->object(), false);
      effect->setPosition({0, 0, -1}), effect->setScale({0.007f, 0.007f, 1});
      screen_.start(hideLater(effect, 1));
    }
  } else {
    screen_.start(PlayStepEffect(_currentBlock->Next->object()));
  }
  standOn(*_currentBlock->Next);
  _currentBlock->PlayAnimation("lobby_minigame_block_bound");
  if (_currentBlock->hasItem()) TakeItem();
}

// --- items

void GameTab::TakeItem() {
  ++RewardCount;
  _lblRewardCount->setText(text::format("x {0}", RewardCount));
  _currentBlock->takeItem()->setActive(false);
  if (const auto effect = _takeEffectPool.pop("lack fever effect object")) {
    effect->setParent(&_currentBlock->object(), false);
    effect->setPosition({0, 0, -1}), effect->setScale({1, 1, 1});
    screen_.start(hideLater(effect, 1));
  }
  if (const auto effect = _itemEffectPool.pop("lack fever effect object")) {
    effect->setPosition({});
    screen_.start(ItemMove(effect));
  }
  NetworkProcess::Send_CG_MINIGAME_REWARD(game, _stepCount);
}

engine::Routine GameTab::ItemMove(Ref<Object> effect) {
  constexpr float duration = 1;
  const engine::Time& time = engine::World::current().time;
  if (const auto tail = effect->find("ani_tr"))
    playAnew(tail->get<engine::ClipPlayer>(), "anim_minigame_item_trail");
  for (float elapsed = 0; elapsed <= duration; co_await engine::nextFrame()) {
    if (!effect) co_return;
    elapsed += time.frame;
    const float part = std::min(elapsed / duration, 1.0f);
    // Nearer by a growing part with each sixtieth of a second, however long the frames are.
    const float left = std::pow(1 - part * part * (3 - 2 * part), time.frame * 60);
    const engine::Vec3 goal = rewardCounter_->worldPosition();
    engine::Vec3 place = engine::lerp(goal, effect->worldPosition(), left);
    place.z = 0;
    effect->setWorldPosition(place);
  }
  if (effect) effect->setActive(false);
  const auto& boxes = DataManager::get()._minigameRewardBoxList;
  if (RewardCount < 1 || boxes.empty()) co_return;
  const MinigameRewardBox& box = boxes[std::min(size_t(RewardCount), boxes.size() - 1)];
  playAnew(rewardCounter_->get<engine::ClipPlayer>(), text::format("lobby_minigame_get_item{0}", box.grade));
}

// --- pause and end

void GameTab::OnButton_btn_stop() {
  if (!IsStarting || _isGameOver || isBetweenTurns_) return;
  IsGameStop = !IsGameStop;
  _goStopPopup->setActive(IsGameStop);
  NetworkProcess::Send_CG_MINIGAME_PAUSE(IsGameStop);
}

// A late answer doesn't set the next character going before its time.
void GameTab::paused(bool isPause) {
  if (!isBetweenTurns_) IsGameStop = isPause;
}

void GameTab::OnButton_btn_stop_quit() {
  if (_isGameOver || !IsGameStop) return;
  climbers_.PlayAnimation(Index(), Climbers::ANIMATION::LOSE);
  IsGameStop = false;
  _goStopPopup->setActive(false);
  NetworkProcess::Send_CG_MINIGAME_PAUSE(false);
  endGame();
}

void GameTab::endGame() {
  _isGameOver = true;
  engine::log("GameOver!");
  NetworkProcess::Send_CG_MINIGAME_END(_stepCount, game);
  screen_.start(CoShowRewardPoup(), "CoShowRewardPoup");
}

engine::Routine GameTab::CoShowRewardPoup() {
  const InputHold hold;
  co_await engine::seconds(2);
  _goFeverGauge->setActive(false);
  GUIminigameReward::at(*rewardPlace_).Show({game, _stepCount, _rewardList}, [this] { ExitGame(); });
}

// --- small effects

engine::Routine GameTab::hideLater(Ref<Object> effect, double after) {
  co_await engine::seconds(after);
  if (effect) effect->setActive(false);
}

engine::Routine GameTab::PlayStepEffect(Ref<Object> target) {
  co_await engine::seconds(0.05);
  const auto effect = target ? _stepEffectPool.pop("lack fever effect object") : nullptr;
  if (!effect) co_return;
  effect->setParent(&*target, false);
  effect->setPosition({0, 0, -1}), effect->setScale({1, 1, 1});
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
