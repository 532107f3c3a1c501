#include "app/scene_flow.h"

#include "app/bundle_change.h"
#include "app/game_global.h"
#include "app/journey.h"
#include "app/match_entry.h"
#include "app/mission_link.h"
#include "core/sound_manager.h"
#include "engine/cause.h"
#include "engine/log.h"
#include "engine/memory.h"
#include "engine/until.h"
#include "engine/world.h"

using engine::Routine;
using engine::World;

namespace {

bool isOneOf(SceneKind scene, std::initializer_list<int32_t> scenes) {
  return std::ranges::count(scenes, scene) != 0;
}
// These scenes are loaded by the engine and replace everything, the lobby's objects too.
bool isRealScene(SceneKind scene) {
  return isOneOf(scene, {SCENE::SCENE_LOGIN, SCENE::SCENE_CHARCREATE, SCENE::SCENE_GAME, SCENE::SCENE_RUN});
}
bool isMatch(SceneKind scene) { return isOneOf(scene, {SCENE::SCENE_GAME, SCENE::SCENE_RUN}); }

Routine popupsClosed() {
  co_await engine::until([] { return SceneFlow::openPopups() == 0; });
}

// After a lost connection nothing more comes, and the loading screen must not cover the popup that tells so.
Routine lobbyIsReady() {
  co_await engine::until([] { return global()._lobbyPacketReceiveFinished || isConnectionLost(); });
}

constexpr int32_t none = SCENE::SCENE_NONE;

int64_t changesBegun = 0;

// Whether another change has taken the place of the one that is being made, perhaps with the same target.
class Overtaken {
 public:
  explicit Overtaken(const SceneFlow& flow) : flow_(flow) {}
  explicit operator bool() const { return flow_._nextScene != target_ || changesBegun != number_; }

 private:
  const SceneFlow& flow_;
  const int32_t target_ = flow_._nextScene;
  const int64_t number_ = changesBegun;
};

std::string nameOf(SceneKind scene) { return constantsOf(SCENE::SCENE_NONE).name(scene); }

void refuseMissingScene(SceneKind scene) {
  SceneFlow::tellMissingScene();
  engine::logWarning(nameOf(scene) + " has no controller");
}

// The notice of new content is held back while a match is on. On the way to another screen, whatever else held
// it is over, too.
void holdOrFreeBundleNotice(int32_t from, SceneKind scene) {
  if (scene == SCENE::SCENE_GAME)
    holdBundleNotice();
  else if (!isMatch(scene) && from != SCENE::SCENE_LOGIN)
    bundleChange()._isIgnoreChangedBundle = false;
}

void showLoading(engine::Ref<engine::Object>& shown) {
  engine::guarded("loading screen",
                  [&] { gameState<Journey>().loadingScreen = shown = SceneFlow::showLoadingScreen(shown); });
}

}  // namespace

std::string_view SceneFlow::GetSceneName(SceneKind scene) {
  switch (scene) {
    case SCENE::SCENE_LOGIN:
      return "scene_login";
    case SCENE::SCENE_CHARCREATE:
      return "scene_create";
    case SCENE::SCENE_GAME:
      return "scene_ingame";
    default:
      return "scene_lobby";
  }
}

std::string_view SceneFlow::GetSceneMessageName(SceneKind scene) {
  const SceneInfo* const known = SceneInfo::of(scene);
  return known && !isRealScene(scene) ? std::string_view(known->controller.name) : std::string_view();
}

// --- the changes

SceneFlow::~SceneFlow() {
  for (const auto& change : changes_) change.end();
}

void SceneFlow::run(Routine change, std::string_view name) {
  const engine::Because why(engine::Cause::program);  // what the next screen asks for, it asks by itself
  std::erase_if(changes_, std::mem_fn(&engine::RoutineHandle::done));
  ++changesBegun;
  const engine::RoutineHandle started = engine::startFree(std::move(change), name);
  changes_.push_back(started);
}

void SceneFlow::ChangeScene(SceneKind scene, bool fromPrevScene, bool isImmediateChange, bool forceChange) {
  if (refusesScene(scene)) return;
  World& world = World::current();
  world.time.scale = 1;  // a match may have been catching up
  if (!forceChange && (scene == currentScene || scene == _nextScene)) return;

  // A match that begins is not missed for a screen that is asked for in the same moment.
  const bool isMatchBeginning = isMatch(_nextScene) && ingameLoading_;
  if (!forceChange && isMatchBeginning && !isMatch(scene) && scene != SCENE::SCENE_LOBBY) return;

  const int32_t from = currentScene;
  const bool switchesController = !isRealScene(scene) && !isRealScene(from) && from != none;
  if (switchesController && GetSceneMessageName(scene).empty()) return refuseMissingScene(scene);
  if (!isMatch(scene)) takeRole({});
  // An earlier change that still waits has recorded the way back already.
  const bool isLeftAlready = _nextScene != none && GetPrevScene() == from;
  if (!fromPrevScene && !isLeftAlready) prevScene_.push_back(from);
  engine::log("ChangeScene: " + nameOf(from) + " --> " + nameOf(scene));
  _RealTimeSinceStartUpAtChangeScene = world.time.real;
  _nextScene = scene;
  if (isMatch(from) || scene == SCENE::SCENE_GAME || from == SCENE::SCENE_LOGIN)
    SoundManager::ClearEffectSound();
  holdOrFreeBundleNotice(from, scene);

  const bool joinsRunningMatch =
      scene == SCENE::SCENE_GAME && (matchEntry().isContinueGame || isObserverMode);
  if (isMatch(scene) && !joinsRunningMatch) {
    run(CoLoadBridgeScene(), "CoLoadBridgeScene");
    return;
  }
  if (isMatch(from)) {
    if (scene == SCENE::SCENE_LOBBY) {
      run(CoLoadBridgeScene(), "CoLoadBridgeScene");
      return;
    }
    isImmediateChange = true;
  }
  // Loading the board of a running match takes a moment.
  if (joinsRunningMatch) showLoading(ingameLoading_);
  if (switchesController)
    run(CoEnableSceneMessage(std::string(GetSceneMessageName(scene)), isImmediateChange),
        "CoEnableSceneMessage");
  else
    run(CoLoadLevel(std::string(GetSceneName(scene)), isImmediateChange), "CoLoadLevel");
}

void SceneFlow::ChangeScene(std::string_view loadLevel) {
  run(CoLoadLevel(std::string(loadLevel), true), "CoLoadLevel");
}

void SceneFlow::PrevScene() {
  if (prevScene_.empty()) return ChangeScene(SCENE::SCENE_LOBBY, true, false, true);
  const SceneKind scene = prevScene_.back();
  prevScene_.pop_back();
  if (isOneOf(scene, {none, SCENE::SCENE_LOGIN, SCENE::SCENE_GAME}))
    return ChangeScene(SCENE::SCENE_LOBBY, true, false, true);
  const auto& backTo = SceneRules::of(scene).backTo;
  ChangeScene(backTo ? backTo() : scene, true);
}

void SceneFlow::releaseController() {
  if (!currentSceneMsg) return;
  currentSceneMsg->ReleaseRoot();
  currentSceneMsg->Release();
}

void SceneFlow::arrive() {
  Journey& journey = gameState<Journey>();
  if (isInMatch()) journey.hasPlayed = true;
  if (currentScene == SCENE::SCENE_LOBBY) journey.hasPlayed = false;
  journey.leftScene = std::exchange(currentScene, std::exchange(_nextScene, none));
  journey.arrivedAt = engine::realTime();
}

Routine SceneFlow::CoLoadLevel(std::string sceneName, bool immediately) {
  const Overtaken isOvertaken(*this);
  if (!immediately) co_await popupsClosed();
  if (isOvertaken) co_return;
  releaseController();
  World::current().loadScene(sceneName);
  arrive();
  if (isMatch(currentScene) || !ingameLoading_) co_return;
  const auto loading = std::exchange(ingameLoading_, {});
  global().freeTouches();
  co_await engine::nextFrame();  // until then there is nothing else to see
  if (loading) loading->destroy();
}

Routine SceneFlow::CoEnableSceneMessage(std::string sceneMessageName, bool immediately) {
  const Overtaken isOvertaken(*this);
  if (!immediately) co_await popupsClosed();
  if (GetPrevScene() == SCENE::SCENE_GAME) co_await lobbyIsReady();
  // After a match the lobby's scene may still be loading, so its "MainMessage" is waited for.
  constexpr double patience = 5;
  engine::Ref<engine::Object> place;
  co_await engine::until(
      [&] { return (place = World::current().find("MainMessage")).alive() || isOvertaken; }, patience);
  if (isOvertaken) co_return;
  if (!place) {
    engine::logError("goMainMessage == null : " + sceneMessageName);
    _nextScene = none;
    co_return;
  }
  const InputHold hold;
  if (currentSceneMsg) {
    releaseController();
    currentSceneMsg->setEnabled(false);
  }
  arrive();
  engine::Ref<SceneController> controller;
  for (const auto& one : place->all<SceneController>())
    if (one->type().name == sceneMessageName) controller = one;
  if (controller) {
    controller->setEnabled(false);
    controller->setEnabled(true);  // sets its screen up anew
  } else {
    place->addByName(sceneMessageName);
  }
  if (ingameLoading_) HideLoadingPopup();  // the popup was opened on the way to a match
  MissionLink::get().sceneEntered(currentScene);
}

// --- the bridge to a match and back

Routine SceneFlow::CoLoadBridgeScene() {
  const Overtaken isOvertaken(*this);
  const InputHold hold;
  constexpr int32_t noLoadingScreen = 2, storyWithoutLogin = 3;
  showLoading(ingameLoading_);
  if (!ingameLoading_) giveUpLoading(noLoadingScreen);
  if (_nextScene == SCENE::SCENE_LOBBY && !_lobbyPacketReceiveFinished && isStoryPlaying()) {
    if (ingameLoading_) ingameLoading_->destroy();  // nothing is loaded any more
    _nextScene = none;
    co_return giveUpLoading(storyWithoutLogin);
  }
  if (_nextScene == SCENE::SCENE_LOBBY) co_await lobbyIsReady();
  co_await engine::nextFrame();
  if (isOvertaken) co_return;
  releaseController();
  currentSceneMsg = {};
  World::current().loadScene("scene_bridge");
}

void SceneFlow::LeaveBridge() {
  if (_nextScene == none) _nextScene = currentScene;  // another change was made in the last moment
  if (isMatch(_nextScene))
    return run(CoIngameLoading(_nextScene == SCENE::SCENE_RUN ? "scene_run" : "scene_ingame"),
               "CoIngameLoading");
  engine::returnMemory();  // a match takes much more than the lobby
  run(CoLoadLevel("scene_lobby", true), "CoLoadLevel");
}

Routine SceneFlow::CoIngameLoading(std::string sceneName) {
  arrive();
  World::current().loadScene(sceneName);
  if (sceneName != "scene_ingame") co_return;
  engine::Ref<engine::Object> place;
  co_await engine::until([&place] { return (place = World::current().find("MainMessage")).alive(); });
  place->send("LoadGamePlayData");
}

void SceneFlow::HideLoadingPopup() {
  global().freeTouches();
  if (ingameLoading_) ingameLoading_->destroy();
  ingameLoading_ = {};
}
