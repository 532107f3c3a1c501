#include "app/soft_restart.h"

#include "app/game_global.h"
#include "core/build_setting.h"
#include "core/resource_manager.h"
#include "data/tables/data_manager.h"
#include "net/web/web_network_mgr.h"
#include "platform/sdk/info_settings.h"
#include "session/disconnect.h"
#include "start/launch.h"
#include "text/string_manager.h"
#include "ui/gui_manager.h"
#include "ui/main_camera.h"
#include "widgets/events.h"

namespace {

constexpr std::string_view keptNames[] = {"SystemManagerContainer", "ExceptionManagerContainer",
                                          "PlatformControllerBase", "[TesslyNetworkManager]",
                                          "AttributionController",  "BrevantCommonLogEtc"};

void ClearHierarchy() {
  for (const auto& object : engine::World::current().roots())
    if (object && object->active() && std::ranges::count(keptNames, object->name()) == 0) {
      engine::log("ClearHierarchy : " + object->name());
      object->destroyNow();
    }
}

// The objects go before the state, so that none of them meets a state that it does not know.
engine::Routine ClearMemory() {
  co_await engine::nextFrame();
  NetworkProcess::DoDisconnect();
  web::DoReset();
  ClearHierarchy();
  co_await engine::nextFrame();
  ClearHierarchy();  // again, as the first objects may have made services anew on their way out
  GameGlobal::DoReset();
  DataManager::DoReset();
  StringManager::DoReset();
  engine::World::current().time.scale = 1;
  widget::Events::get().ignoreAll = false;
  startClient();
}

// For a program that was launched without logos and download, on its built-in content.
void rebuildScreens() {
  GUIManager::Destroy();
  addMainCamera();
  StringManager::Instance().LoadData(ResourceManager::GetLanguage(ResourceManager::LangType()), true);
  global().currentScene = SCENE::SCENE_NONE;
  const bool hasPlatform = Brevant::TesslyInfoSettings::Instance().Server.isSetting;
  global().ChangeScene(hasPlatform ? SCENE::SCENE_LOGIN : SCENE::SCENE_LOBBY);
}

const engine::Scene scene{restartScene, [] {
                            if (BuildSetting::_useResources) return rebuildScreens();
                            engine::startFree(ClearMemory(), "ClearMemory");
                          }};

}  // namespace
