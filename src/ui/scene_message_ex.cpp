#include "ui/scene_message_ex.h"

#include "app/developer_switches.h"
#include "app/game_global.h"
#include "app/lesson_states.h"
#include "core/mlog.h"
#include "core/sound_manager.h"
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "engine/world.h"
#include "net/game/wire.h"
#include "net/messages/login.h"
#include "net/web/web_network_mgr.h"
#include "ui/bundle_notice.h"
#include "ui/direct_move_manager.h"
#include "ui/gui_manager.h"
#include "ui/popup_manager.h"
#include "ui/scene_watch.h"
#include "ui/texture_manager.h"

SceneMessageEx* SceneMessageEx::current() {
  return dynamic_cast<SceneMessageEx*>(global().currentSceneMsg.get());
}

void SceneMessageEx::Initialize() {
  const SceneInfo& info = SceneInfo::of(*this);
  if (info.rules.asksTime) net::send(P_CG_SERVER_TIME());
  if (!info.rules.ownMusic) SoundManager::PlayLobbyBGM();
  global().currentSceneMsg = *this;
  if (GUIManager* gui = GUIManager::Instance())
    _CurrentRoot = gui->CreateCurrentRootUI(info.scene, info.screenClass, info.templatePath);
  if (_CurrentRoot && !_CurrentRoot->_isInitialized()) _CurrentRoot->Initialize();  // a kept screen
  if (global().currentSceneMsg.get() != this) {  // the screen has led on to another scene at once
    if (_CurrentRoot) _CurrentRoot->Release();
    return;
  }
  SceneWatch::beginAll(*this);
  const double took = engine::realTime() - global()._RealTimeSinceStartUpAtChangeScene;
  engine::log("SceneLoadingTime : " + type().name + " : " + std::to_string(took));
  releaseBundleNotice();
  web::askWhatFailed();
  start(blockFirstFrames(), "blockFirstFrames");
  if (info.rules.entry) Entry();
}

void SceneMessageEx::Entry() {
  if (DirectMoveManager& moves = DirectMoveManager::Instance(); moves.HasWork()) return moves.DoWork();
  offerAtEntry();
}

// A tap that was meant for the scene before must not hit this one.
engine::Routine SceneMessageEx::blockFirstFrames() {
  const InputHold hold(0.5F);
  for (int frame = 0; frame < 3; ++frame) co_await engine::nextFrame();
}

void SceneMessageEx::ReleaseRoot() {
  if (_CurrentRoot) _CurrentRoot->Release();
}

void SceneMessageEx::Release() {
  stopAll();
  DirectMoveManager::Instance().leaveFor(global()._nextScene);
  if (directionTutorial_) directionTutorial_->Release();
  TextureManager::ReleaseCachingTexture();
}

// --- tutorials

static const BackKey quitsTutorial{BackKeyOrder::tutorial, [] {
                                     SceneMessageEx* const controller = SceneMessageEx::current();
                                     if (!controller || !controller->IsPlayingTutorial()) return false;
                                     controller->ToggleTutorialQuit();
                                     return true;
                                   }};

bool SceneMessageEx::IsTutorialCompleted(std::string_view tutorialName) {
  if (developerSwitches().SkipTutorial) return true;
  const int32_t* state = lessonState(tutorialName);
  if (!state) {
    MLog::LogError("NULL tutorialName:" + std::string(tutorialName));
    return true;
  }
  return *state == Define::TUTORIAL_STATE::TUTORIAL_STATE_SUCCESS ||
         std::ranges::count(global().patch_TutorialPassList,
                            tables().GetTutorial(tutorialName)->tutorialIndex) != 0;
}

bool SceneMessageEx::isDoneOnDevice(std::string_view tutorialName) {
  const auto& states = tables().LocalTutorialStates;
  const auto state = states.find(tutorialName);
  return developerSwitches().SkipTutorial || (state != states.end() && state->second);
}

bool SceneMessageEx::ProcessTutorial(std::string_view tutorialName) {
  return SceneInfo::of(*this).rules.tutorials && startTutorial(tutorialName);
}

bool SceneMessageEx::ProcessTutorialLocal(std::string_view tutorialName) {
  return SceneInfo::of(*this).rules.localTutorials && startLocalTutorial(tutorialName);
}

bool SceneMessageEx::startTutorial(std::string_view tutorialName) {
  return !IsTutorialCompleted(tutorialName) && play(tutorialName);
}

bool SceneMessageEx::startLocalTutorial(std::string_view tutorialName) {
  return !isDoneOnDevice(tutorialName) && play(tutorialName);
}

// The director's class belongs to a floor above this one, so it is made by its name.
bool SceneMessageEx::play(std::string_view tutorialName) {
  if (!object().get<TutorialDirector>()) object().addByName("DirectionTutorialOutGame");
  directionTutorial_ = object().get<TutorialDirector>();
  if (!directionTutorial_ || !directionTutorial_->play(*this, tutorialName)) return false;
  DirectMoveManager::Instance().Clear();
  PopupManager::HideWaitShopPopup();  // the shop that would remove the overlay doesn't open now
  return true;
}

std::string_view SceneMessageEx::GetPlayingTutorialName() const {
  return directionTutorial_ ? directionTutorial_->playing() : std::string_view();
}

void SceneMessageEx::ToggleTutorialQuit() {
  if (directionTutorial_) directionTutorial_->ToggleTutorialQuit();
}

void SceneMessageEx::BreakTutorial() {
  if (directionTutorial_) directionTutorial_->BreakTutorial();
}

// --- the actions of a beginning

namespace {
void playFirst(std::deque<std::function<void()>>& actions) {
  const std::function<void()> action = std::move(actions.front());
  actions.pop_front();
  if (action) action();
}
}  // namespace

void SceneMessageEx::ClearAction() {
  queueInitAction_.clear();
  queueElseAction_.clear();
}

void SceneMessageEx::AddAction(PhaseType type, std::function<void()> action) {
  (type == PhaseType::Init ? queueInitAction_ : queueElseAction_).push_back(std::move(action));
}

void SceneMessageEx::PlayActionInit() {
  while (!queueInitAction_.empty()) playFirst(queueInitAction_);
}

void SceneMessageEx::PlayActionPhase() { restart(Co_PlayPhase(), "Co_PlayPhase"); }

engine::Routine SceneMessageEx::Co_PlayPhase() {
  while (!queueElseAction_.empty()) {
    playFirst(queueElseAction_);
    co_await engine::nextFrame();
  }
}
