#include "app/scene_flow.h"

#include "app/game_global.h"
#include "core/sound_manager.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/world.h"
#include "rules/play_type_helper.h"
#include "scenes/ingame_loading.h"
#include "scenes/scene_message_ex.h"
#include "ui/gui_manager.h"

using engine::Routine;
using engine::World;
using SCENE = SceneFlow::SCENE;

namespace {

bool isOneOf(int32_t scene, std::initializer_list<int32_t> scenes) {
  return std::ranges::count(scenes, scene) != 0;
}
// These are scenes of the engine, and nothing of the lobby's is left when they are shown.
bool isRealScene(int32_t scene) {
  return isOneOf(scene, {SCENE::SCENE_LOGIN, SCENE::SCENE_CHARCREATE, SCENE::SCENE_GAME, SCENE::SCENE_RUN});
}
bool isMatch(int32_t scene) { return isOneOf(scene, {SCENE::SCENE_GAME, SCENE::SCENE_RUN}); }

Routine popupsClosed() {
  co_await engine::until([] {
    if (!GUIManager::IsValidScene()) return true;
    const GUIManager* gui = GUIManager::Instance();
    return !gui || gui->GetPopupCount() == 0;
  });
}

constexpr int32_t none = SCENE::SCENE_NONE;

}  // namespace

std::string_view SceneFlow::GetSceneName(int32_t scene) {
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

std::string_view SceneFlow::GetSceneMessageName(int32_t scene) {
  // By number; 0 to 2, 11, 14, 16, 17, 37 and 42 have none.
  static constexpr std::array<std::string_view, SCENE::SCENE_NUM> names{
      "",
      "",
      "",
      "LobbySceneMessage",
      "CharacterSceneMessage",
      "DiceSceneMessage",
      "SkillSceneMessage",
      "ChannelSceneMessage",
      "GuildCreateSceneMessage",
      "RoomSceneMessage",
      "ShopSceneMessage",
      "",
      "CompleteSceneMessage",
      "GoodsSceneMessage",
      "",
      "CollectSceneMessage",
      "",
      "",
      "TournamentLobbySceneMessage",
      "TournamentMatchSceneMessage",
      "TournamentRoomSceneMessage",
      "TournamentRewardSceneMessage",
      "MinigameSceneMessage",
      "GuildAgitSceneMessage",
      "StorymodeSceneMessage",
      "MycardPackSceneMessage",
      "StorySubmodeSceneMessage",
      "LeagueTournamentLobbySceneMessage",
      "LeagueTournamentMatchSceneMessage",
      "LeagueTournamentRoomSceneMessage",
      "LeagueTournamentRewardSceneMessage",
      "LeagueTournamentFinalMatchSceneMessage",
      "InterleagueSceneMessage",
      "NationalWarReadySceneMessage",
      "NationalWarSceneMessage",
      "MinigameTapTapSceneMessage",
      "MinigamePenaltySceneMessage",
      "",
      "ExpeditionSceneMessage",
      "ResearchSceneMessage",
      "ChallengeSceneMessage",
      "DuelistPassSceneMessage",
      "",
      "FinalTournamentReadySceneMessage",
      "FinalTournamentRoomSceneMessage",
      "FinalTournamentMatchSceneMessage",
      "FinalTournamentResultSceneMessage",
      "MasterySceneMessage",
      "TeamTagReadySceneMessage",
      "TeamTagMatchObserveSceneMessage",
      "TeamTagMatchSceneMessage",
      "TeamTagResultSceneMessage",
      "BoxGachaProductionSceneMessage",
      "PetSceneMessage",
      "MatchUpArenaSceneMessage",
      "MapTuningSceneMessage"};
  return scene >= 0 && scene < std::ssize(names) ? names[scene] : "";
}

// --- the changes -------------------------------------------------------------------------------------------

void SceneFlow::ChangeScene(int32_t scene, bool fromPrevScene, bool isImmediateChange, bool forceChange) {
  World& world = World::current();
  world.time.scale = 1;  // a match may have been catching up
  if (!forceChange && (scene == currentScene || scene == _nextScene)) return;

  const int32_t from = currentScene;
  const bool switchesController = !isRealScene(scene) && !isRealScene(from) && from != none;
  if (!isMatch(scene)) isIngameTutorial = false;
  if (!fromPrevScene) _prevScene.push_back(from);
  engine::log("ChangeScene: " + std::to_string(from) + " --> " + std::to_string(scene));
  _RealTimeSinceStartUpAtChangeScene = world.time.real;
  _nextScene = scene;
  if (isMatch(from) || scene == SCENE::SCENE_GAME || from == SCENE::SCENE_LOGIN)
    SoundManager::ClearEffectSound();

  const bool joinsRunningMatch = scene == SCENE::SCENE_GAME && (isContinueGame || isObserverMode);
  if (isMatch(scene) && !joinsRunningMatch) {
    engine::startFree(CoLoadBridgeScene(), "CoLoadBridgeScene");
    return;
  }
  if (isMatch(from)) {
    isObserverMode = false;
    if (scene == SCENE::SCENE_LOBBY) {
      engine::startFree(CoLoadBridgeScene(), "CoLoadBridgeScene");
      return;
    }
    isImmediateChange = true;
  }
  if (switchesController)
    engine::startFree(CoEnableSceneMessage(std::string(GetSceneMessageName(scene)), isImmediateChange),
                      "CoEnableSceneMessage");
  else
    engine::startFree(CoLoadLevel(std::string(GetSceneName(scene)), isImmediateChange), "CoLoadLevel");
}

void SceneFlow::ChangeScene(std::string_view loadLevel) {
  engine::startFree(CoLoadLevel(std::string(loadLevel), true), "CoLoadLevel");
}

void SceneFlow::PrevScene() {
  if (_prevScene.empty()) return ChangeScene(SCENE::SCENE_LOBBY, true, false, true);
  const int32_t scene = _prevScene.back();
  _prevScene.pop_back();
  switch (scene) {
    case SCENE::SCENE_NONE:
    case SCENE::SCENE_LOGIN:
    case SCENE::SCENE_GAME:
      return ChangeScene(SCENE::SCENE_LOBBY, true, false, true);
    case SCENE::SCENE_MINIGAME_TAPTAP:
    case SCENE::SCENE_MINIGAME_PENALTY:
    case SCENE::SCENE_EXPEDITION:
      return ChangeScene(SCENE::SCENE_MINIGAME, true);
    // Shown only while their tournament is at the right stage.
    case SCENE::SCENE_TOURNAMENT_LOBBY:
    case SCENE::SCENE_TOURNAMENT_MATCH:
    case SCENE::SCENE_TOURNAMENT_REWARD:
    case SCENE::SCENE_LEAGUE_TOURNAMENT_LOBBY:
    case SCENE::SCENE_LEAGUE_TOURNAMENT_MATCH:
    case SCENE::SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH:
    case SCENE::SCENE_LEAGUE_TOURNAMENT_REWARD:
      engine::notBuilt("TOURNAMENT_INFO.state");
      [[fallthrough]];
    case SCENE::SCENE_TOURNAMENT_ROOM:
    case SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM:
      return ChangeScene(SCENE::SCENE_LOBBY, true);
    default:
      return ChangeScene(scene, true);
  }
}

void SceneFlow::releaseController() {
  if (!currentSceneMsg) return;
  currentSceneMsg->ReleaseRoot();
  currentSceneMsg->Release();
}

void SceneFlow::arrive() { currentScene = std::exchange(_nextScene, none); }

Routine SceneFlow::CoLoadLevel(std::string sceneName, bool immediately) {
  if (!immediately) co_await popupsClosed();
  releaseController();
  World::current().loadScene(sceneName);
  arrive();
  if (currentScene == SCENE::SCENE_LOBBY && _ingameLoading) HideLoadingPopup();
}

Routine SceneFlow::CoEnableSceneMessage(std::string sceneMessageName, bool immediately) {
  if (!immediately) co_await popupsClosed();
  if (GetPrevScene() == SCENE::SCENE_GAME)
    co_await engine::until([this] { return _lobbyPacketReceiveFinished; });
  const auto place = World::current().find("MainMessage");
  if (!place) {
    engine::logError("goMainMessage == null : " + sceneMessageName);
    co_return;
  }
  GameGlobal& global = GameGlobal::Instance();
  global.SetActiveUICameraInput(false);
  if (currentSceneMsg) {
    releaseController();
    currentSceneMsg->setEnabled(false);
  }
  arrive();
  engine::Ref<SceneMessageEx> controller;
  for (const auto& one : place->all<SceneMessageEx>())
    if (one->type().name == sceneMessageName) controller = one;
  if (controller) {
    controller->setEnabled(false);
    controller->setEnabled(true);  // sets its screen up anew
  } else if (!place->addByName(sceneMessageName)) {
    engine::notBuilt(sceneMessageName.c_str());
  }
  global.SetActiveUICameraInput(true);
}

// --- the bridge to a match and back ------------------------------------------------------------------------

void SceneFlow::showLoadingScreen() {
  const bool isWar = _nextScene == SCENE::SCENE_GAME &&
                     PlayTypeHelper::IsPlayNationalWar(GameGlobal::Instance().currentGradeType);
  if (!_ingameLoading) {
    _ingameLoading = engine::assets::instantiate(isWar ? "Prefab/GUI/NationalWar/NATIONAL_WAR_LOADING"
                                                       : "Prefab/COMMON_LOADING");
    if (!_ingameLoading) return engine::logError("there is no loading screen");
    _ingameLoading->keepAcrossScenes();
  }
  auto& loading = _ingameLoading->getOrAdd<IngameLoading>();
  if (isWar)
    loading.ShowNationalWar();
  else if (_nextScene == SCENE::SCENE_RUN || GetPrevScene() == SCENE::SCENE_RUN)
    loading.ShowRun();
  else
    loading.Show();
}

Routine SceneFlow::CoLoadBridgeScene() {
  GameGlobal& global = GameGlobal::Instance();
  global.SetActiveUICameraInput(false);
  showLoadingScreen();
  if (_nextScene == SCENE::SCENE_LOBBY)
    co_await engine::until([this] { return _lobbyPacketReceiveFinished; });
  releaseController();
  currentSceneMsg = {};
  co_await engine::nextFrame();
  World::current().loadScene("scene_bridge");
  global.SetActiveUICameraInput(true);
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
  GameGlobal::Instance().SetActiveUICameraInput(true);
  if (_ingameLoading) _ingameLoading->destroy();
  _ingameLoading = {};
}
