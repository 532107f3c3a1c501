#include "lobby/lobby_scene_message.h"

#include "app/game_global.h"
#include "core/sound_manager.h"
#include "engine/world.h"
#include "ui/main_camera.h"

namespace {

const engine::ComponentClass<LobbySceneMessage> registered{"LobbySceneMessage"};

void lobby() {
  addMainCamera();
  engine::Object::create("MainMessage").add<LobbySceneMessage>();
}
const engine::Scene lobbyScene{"scene_lobby", lobby};

}  // namespace

// Without a connection all there is to choose is a match on this device.
LobbySceneMessage::LobbySceneMessage()
    : SceneMessageEx({GameGlobal::SCENE::SCENE_LOBBY, "GUILocalMatch", "Prefab/LOCAL_MATCH_UI_ROOT"}) {}

void LobbySceneMessage::Initialize() {
  SceneMessageEx::Initialize();
  SoundManager::PlayLobbyBGM();
}
