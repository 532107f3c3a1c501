// The engine's scenes that only lead on.
#include "app/game_global.h"
#include "core/resource_manager.h"
#include "engine/world.h"
#include "platform/sdk/info_settings.h"
#include "text/string_manager.h"
#include "ui/gui_manager.h"
#include "ui/main_camera.h"

namespace {

using SCENE = GameGlobal::SCENE;

// The loading screen hides it.
void bridge() {
  addMainCamera();
  GameGlobal::Instance().LeaveBridge();
}
const engine::Scene bridgeScene{"scene_bridge", bridge};

// Everything is built anew, as after a start of the program.
void clear() {
  GUIManager::Destroy();
  addMainCamera();
  StringManager::Instance().LoadData(ResourceManager::GetLanguage(ResourceManager::LangType()), true);
  GameGlobal::Instance().currentScene = SCENE::SCENE_NONE;
  const bool hasPlatform = Brevant::TesslyInfoSettings::Instance().Server.isSetting;
  GameGlobal::Instance().ChangeScene(hasPlatform ? SCENE::SCENE_LOGIN : SCENE::SCENE_LOBBY);
}
const engine::Scene clearScene{"scene_clear", clear};

}  // namespace
