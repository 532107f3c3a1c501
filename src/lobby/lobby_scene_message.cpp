#include "lobby/lobby_scene_message.h"

#include "app/game_global.h"
#include "app/lobby_state.h"
#include "core/mlog.h"
#include "data/records/rows_channel.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/world.h"
#include "lobby/start_up/popup_chain.h"
#include "platform/front/player_helpers.h"
#include "ui/main_camera.h"
#include "ui/not_open_yet.h"

namespace {

const engine::ComponentClass<LobbySceneMessage> registered{
    "LobbySceneMessage", {{"CheckPopups", &LobbySceneMessage::CheckPopups}}};

void lobby() {
  addMainCamera();
  engine::Object& place = engine::Object::create("MainMessage");
  // A match may lead straight to another of the lobby's screens, as a quick start does to the channels.
  const std::string_view controller = SceneFlow::GetSceneMessageName(global().currentScene);
  if (engine::ComponentType::find(controller)) return void(place.addByName(controller));
  global().currentScene = GameGlobal::SCENE::SCENE_LOBBY;  // or it would hear no reply
  place.add<LobbySceneMessage>();
  if (!controller.empty()) tellNotOpenYet();
}
const engine::Scene lobbyScene{"scene_lobby", lobby};

// The next connection knows nothing of this visit, and nothing may reach it before its login.
const net::At closing{net::Moment::closing, [](net::Line line) {
                        auto* controller = dynamic_cast<LobbySceneMessage*>(SceneMessageEx::current());
                        if (controller && line == net::Line::game) controller->stopAsking();
                      }};

}  // namespace

LobbySceneMessage::LobbySceneMessage()
    : SceneMessageEx({GameGlobal::SCENE::SCENE_LOBBY, "GUIlobby", "Prefab/LOBBY_UI_ROOT"}) {
  startUpNotes() = {};  // an auto match leaves out the steps that would write them anew
}

void LobbySceneMessage::stopAsking() {
  for (const auto& [name, routine] : std::exchange(running_, {})) routine.end();
  isWaitRankLadderReward_ = false;
}

void LobbySceneMessage::Release() {
  stopAsking();
  SceneMessageEx::Release();
  isShowMissionBettingPopup_ = false;
}

void LobbySceneMessage::paused(bool isPause) {
  MLog::Log(std::string("LobbyScene::OnApplicationPause(): ") + (isPause ? "True" : "False"));
  lobbyState()._RestoreItemExecuted = false;
}

void LobbySceneMessage::restartForVisit(engine::Routine routine, const std::string& name) {
  const engine::RoutineHandle started = restart(std::move(routine), name);
  running_[name] = started;  // only now: its first step may have restarted others
}

// --- tutorials

bool LobbySceneMessage::ProcessTutorial(std::string_view name) {
  using enum Define::CONTENT_LEVEL_LIMIT::Type;
  constexpr std::pair<int32_t, std::string_view> gates[] = {{LL_GOODS, "tutorial_lobby_goods_open"},
                                                            {LL_CRAFT, "tutorial_complete_tab"},
                                                            {LL_GUILD, "tutorial_guild_tab"}};
  for (const auto& [content, tutorial] : gates) {
    const ContentLevelLimitInfo* limit = tables().GetContentLevelLimitInfo(content);
    if (!limit) return false;
    if (name == tutorial && (!limit->tutorial || limit->limitLevel > global().GetMyLevel())) return false;
  }
  return startTutorial(name);
}

bool LobbySceneMessage::ProcessTutorialInGame() { return !util::IsClearIngameTutorial(); }

bool LobbySceneMessage::IsRizoduvTutorialEnable() {
  return global().WalletInfo.vey_value >=
         tables().GetUiDefineValue(UIDefine::RIZODUV_TUTORIAL_LIMIT_VEY) * Define::ONE_HUNDRED_MILLION;
}
