#include "lobby/lobby_scene_message.h"

#include "app/game_global.h"
#include "core/mlog.h"
#include "data/records/define.h"
#include "engine/flag_text.h"
#include "engine/world.h"
#include "lobby/start_up/popup_chain.h"
#include "lobby/tutorial_gates.h"
#include "ui/main_camera.h"
#include "ui/not_open_yet.h"

namespace {

const Scene<LobbySceneMessage> scene{
    SCENE::SCENE_LOBBY, "GUIlobby", "Prefab/LOBBY_UI_ROOT", {.ownMusic = true, .localTutorials = true}};

void lobby() {
  addMainCamera();
  engine::Object& place = engine::Object::create("MainMessage");
  // A match may lead straight to another of the lobby's screens, as a quick start does to the channels.
  const std::string_view controller = SceneFlow::GetSceneMessageName(global().currentScene);
  if (!controller.empty()) {
    place.addByName(controller);
    return;
  }
  const SceneKind missing = std::exchange(global().currentScene, SCENE::SCENE_LOBBY);
  place.add<LobbySceneMessage>();
  if (missing != SCENE::SCENE_NONE) tellNotOpenYet();
}
const engine::Scene lobbyScene{"scene_lobby", lobby};

// What this visit still asks for would reach the next connection before its login.
const net::At closing{net::Moment::closing, [](net::Line line) {
                        auto* controller = dynamic_cast<LobbySceneMessage*>(SceneMessageEx::current());
                        if (controller && line == net::Line::game) controller->stopAsking();
                      }};

}  // namespace

LobbySceneMessage::LobbySceneMessage() {
  startUpNotes() = {};  // an auto match leaves out the steps that reset them
}

void LobbySceneMessage::stopAsking() {
  for (const auto& [name, routine] : std::exchange(running_, {})) routine.end();
  isWaitRankLadderReward_ = hasClaimedBetweenRounds_ = false;
}

void LobbySceneMessage::Release() {
  stopAsking();
  SceneMessageEx::Release();
  isShowMissionBettingPopup_ = false;
}

void LobbySceneMessage::paused(bool isPause) {
  MLog::Log(std::string("LobbyScene::OnApplicationPause(): ") + engine::flagText(isPause));
}

void LobbySceneMessage::restartForVisit(engine::Routine routine, const std::string& name) {
  const engine::RoutineHandle started = restart(std::move(routine), name);
  running_[name] = started;  // in a line of its own, as the first step may change `running_`, too
}

// --- tutorials

bool LobbySceneMessage::ProcessTutorial(std::string_view name) {
  using enum Define::CONTENT_LEVEL_LIMIT::Type;
  constexpr TutorialGate gates[] = {{"tutorial_lobby_goods_open", LL_GOODS},
                                    {"tutorial_complete_tab", LL_CRAFT},
                                    {"tutorial_guild_tab", LL_GUILD}};
  return isTutorialOpen(gates, name) && startTutorial(name);
}
