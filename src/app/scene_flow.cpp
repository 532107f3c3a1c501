#include "app/scene_flow.h"

#include "app/bundle_change.h"
#include "app/flow_hooks.h"
#include "app/game_global.h"
#include "app/journey.h"
#include "app/mission_link.h"
#include "core/sound_manager.h"
#include "engine/log.h"
#include "engine/memory.h"
#include "engine/world.h"

using engine::Routine;
using engine::World;
using SCENE = SceneFlow::SCENE;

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
  const auto openPopups = SceneFlowNeeds::get().openPopups;
  co_await engine::until([&] { return openPopups == nullptr || openPopups() == 0; });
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

void refuseMissingScene(SceneKind scene) {
  if (flowHooks.sceneIsMissing) flowHooks.sceneIsMissing();
  engine::logWarning("scene " + std::to_string(scene) + " has no controller " +
                     std::string(SceneFlow::GetSceneMessageName(scene)));
}

// The notice of new content is held back while a match is on. On the way to another screen, whatever else held
// it is over, too.
void holdOrFreeBundleNotice(int32_t from, SceneKind scene) {
  if (scene == SCENE::SCENE_GAME)
    holdBundleNotice();
  else if (!isMatch(scene) && from != SCENE::SCENE_LOGIN)
    bundleChange()._isIgnoreChangedBundle = false;
}

void showLoadingScreen(engine::Ref<engine::Object>& shown) {
  if (const auto show = SceneFlowNeeds::get().showLoadingScreen)
    engine::guarded("loading screen", [&] { gameState<Journey>().loadingScreen = shown = show(shown); });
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
  static constexpr std::pair<int32_t, std::string_view> names[] = {
      {SCENE::SCENE_LOBBY, "LobbySceneMessage"},
      {SCENE::SCENE_CHARACTER, "CharacterSceneMessage"},
      {SCENE::SCENE_DICE, "DiceSceneMessage"},
      {SCENE::SCENE_SKILL, "SkillSceneMessage"},
      {SCENE::SCENE_CHANNEL, "ChannelSceneMessage"},
      {SCENE::SCENE_GUILD_CREATE, "GuildCreateSceneMessage"},
      {SCENE::SCENE_ROOM, "RoomSceneMessage"},
      {SCENE::SCENE_SHOP, "ShopSceneMessage"},
      {SCENE::SCENE_COMPLETE, "CompleteSceneMessage"},
      {SCENE::SCENE_GOODS, "GoodsSceneMessage"},
      {SCENE::SCENE_COLLECT, "CollectSceneMessage"},
      {SCENE::SCENE_TOURNAMENT_LOBBY, "TournamentLobbySceneMessage"},
      {SCENE::SCENE_TOURNAMENT_MATCH, "TournamentMatchSceneMessage"},
      {SCENE::SCENE_TOURNAMENT_ROOM, "TournamentRoomSceneMessage"},
      {SCENE::SCENE_TOURNAMENT_REWARD, "TournamentRewardSceneMessage"},
      {SCENE::SCENE_MINIGAME, "MinigameSceneMessage"},
      {SCENE::SCENE_GUILD_AGIT, "GuildAgitSceneMessage"},
      {SCENE::SCENE_STORYMODE, "StorymodeSceneMessage"},
      {SCENE::SCENE_MYCARD_PACK, "MycardPackSceneMessage"},
      {SCENE::SCENE_STORYMODE_SUB, "StorySubmodeSceneMessage"},
      {SCENE::SCENE_LEAGUE_TOURNAMENT_LOBBY, "LeagueTournamentLobbySceneMessage"},
      {SCENE::SCENE_LEAGUE_TOURNAMENT_MATCH, "LeagueTournamentMatchSceneMessage"},
      {SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM, "LeagueTournamentRoomSceneMessage"},
      {SCENE::SCENE_LEAGUE_TOURNAMENT_REWARD, "LeagueTournamentRewardSceneMessage"},
      {SCENE::SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH, "LeagueTournamentFinalMatchSceneMessage"},
      {SCENE::SCENE_INTERLEAGUE, "InterleagueSceneMessage"},
      {SCENE::SCENE_NATIONAL_WAR_READY, "NationalWarReadySceneMessage"},
      {SCENE::SCENE_NATIONAL_WAR, "NationalWarSceneMessage"},
      {SCENE::SCENE_MINIGAME_TAPTAP, "MinigameTapTapSceneMessage"},
      {SCENE::SCENE_MINIGAME_PENALTY, "MinigamePenaltySceneMessage"},
      {SCENE::SCENE_EXPEDITION, "ExpeditionSceneMessage"},
      {SCENE::SCENE_RESEARCH, "ResearchSceneMessage"},
      {SCENE::SCENE_CHALLENGE, "ChallengeSceneMessage"},
      {SCENE::SCENE_DUELIST_PASS, "DuelistPassSceneMessage"},
      {SCENE::SCENE_FINAL_TOURNAMENT_READY, "FinalTournamentReadySceneMessage"},
      {SCENE::SCENE_FINAL_TOURNAMENT_ROOM, "FinalTournamentRoomSceneMessage"},
      {SCENE::SCENE_FINAL_TOURNAMENT_MATCH, "FinalTournamentMatchSceneMessage"},
      {SCENE::SCENE_FINAL_TOURNAMENT_RESULT, "FinalTournamentResultSceneMessage"},
      {SCENE::SCENE_MASTERY, "MasterySceneMessage"},
      {SCENE::SCENE_TEAM_TAG_READY, "TeamTagReadySceneMessage"},
      {SCENE::SCENE_TEAM_TAG_MATCH_OBSERVE, "TeamTagMatchObserveSceneMessage"},
      {SCENE::SCENE_TEAM_TAG_MATCH, "TeamTagMatchSceneMessage"},
      {SCENE::SCENE_TEAM_TAG_RESULT, "TeamTagResultSceneMessage"},
      {SCENE::SCENE_BOX_GACHA_PRODUCTION, "BoxGachaProductionSceneMessage"},
      {SCENE::SCENE_PET, "PetSceneMessage"},
      {SCENE::SCENE_MATCHUP_ARENA, "MatchUpArenaSceneMessage"},
      {SCENE::SCENE_MAP_TUNING, "MapTuningSceneMessage"},
  };
  if (const auto own = SceneRules::of(scene).controller; !own.empty()) return own;
  for (const auto& [named, name] : names)
    if (named == scene) return name;
  return {};
}

// --- the changes

SceneFlow::~SceneFlow() {
  for (const auto& change : changes_) change.end();
}

void SceneFlow::run(Routine change, std::string_view name) {
  std::erase_if(changes_, &engine::RoutineHandle::done);
  ++changesBegun;
  const engine::RoutineHandle started = engine::startFree(std::move(change), name);
  changes_.push_back(started);
}

void SceneFlow::ChangeScene(SceneKind scene, bool fromPrevScene, bool isImmediateChange, bool forceChange) {
  if (flowHooks.refusesScene && flowHooks.refusesScene(scene)) return;
  World& world = World::current();
  world.time.scale = 1;  // a match may have been catching up
  if (!forceChange && (scene == currentScene || scene == _nextScene)) return;

  // A match that begins is not missed for a screen that is asked for in the same moment.
  const bool isMatchBeginning = isMatch(_nextScene) && ingameLoading_;
  if (!forceChange && isMatchBeginning && !isMatch(scene) && scene != SCENE::SCENE_LOBBY) return;

  const int32_t from = currentScene;
  const bool switchesController = !isRealScene(scene) && !isRealScene(from) && from != none;
  if (switchesController && !engine::ComponentType::find(GetSceneMessageName(scene)))
    return refuseMissingScene(scene);
  if (!isMatch(scene)) takeRole({});
  // An earlier change that still waits has recorded the way back already.
  const bool isLeftAlready = _nextScene != none && GetPrevScene() == from;
  if (!fromPrevScene && !isLeftAlready) prevScene_.push_back(from);
  engine::log("ChangeScene: " + std::to_string(from) + " --> " + std::to_string(scene));
  _RealTimeSinceStartUpAtChangeScene = world.time.real;
  _nextScene = scene;
  if (isMatch(from) || scene == SCENE::SCENE_GAME || from == SCENE::SCENE_LOGIN)
    SoundManager::ClearEffectSound();
  holdOrFreeBundleNotice(from, scene);

  const bool joinsRunningMatch = scene == SCENE::SCENE_GAME && (isContinueGame || isObserverMode);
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
  if (joinsRunningMatch) showLoadingScreen(ingameLoading_);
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
  if (!isMatch(currentScene) && ingameLoading_) HideLoadingPopup();
}

Routine SceneFlow::CoEnableSceneMessage(std::string sceneMessageName, bool immediately) {
  const Overtaken isOvertaken(*this);
  if (!immediately) co_await popupsClosed();
  if (GetPrevScene() == SCENE::SCENE_GAME)
    co_await engine::until([this] { return _lobbyPacketReceiveFinished; });
  // After a match the lobby's scene may still be loading, so its "MainMessage" is waited for.
  constexpr double patience = 5;
  const double askedAt = engine::realTime();
  engine::Ref<engine::Object> place;
  co_await engine::until([&] {
    place = World::current().find("MainMessage");
    return place.alive() || isOvertaken || engine::realTime() > askedAt + patience;
  });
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
  showLoadingScreen(ingameLoading_);
  if (!ingameLoading_ && SceneFlowNeeds::get().showLoadingScreen) flowHooks.giveUpLoading(noLoadingScreen);
  if (_nextScene == SCENE::SCENE_LOBBY && !_lobbyPacketReceiveFinished && flowHooks.isStoryPlaying()) {
    if (ingameLoading_) ingameLoading_->destroy();  // nothing is loaded any more
    _nextScene = none;
    co_return flowHooks.giveUpLoading(storyWithoutLogin);
  }
  if (_nextScene == SCENE::SCENE_LOBBY)
    co_await engine::until([this] { return _lobbyPacketReceiveFinished; });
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
  global().SetActiveUICameraInput(true);
  if (ingameLoading_) ingameLoading_->destroy();
  ingameLoading_ = {};
}
