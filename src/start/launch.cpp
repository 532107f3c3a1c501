#include "start/launch.h"

#include "app/game_global.h"
#include "core/build_setting.h"
#include "core/bundles.h"
#include "core/resource_manager.h"
#include "data/tables/data_manager.h"
#include "engine/settings.h"
#include "session/system_manager.h"
#include "text/string_manager.h"

void loadLanguage() {
  ResourceManager::UseStoredLanguage();
  const std::string_view language = ResourceManager::GetLanguage(ResourceManager::LangType());
  StringManager::Instance().LoadData(language);
  DataManager::get().SetResourceLanguage(language);
}

void LoadDataFirst() {
  StringManager::Instance().LoadFirstData(ResourceManager::GetLanguage(ResourceManager::LangType()));
}

void startClient() {
  BuildSetting::_useResources = false;
  bundles().SetReady();
  bundles().FullUnload();
  GameGlobal::FollowApplication();
  SystemManager::Instance();
  engine::World::current().loadScene("scene_splash");
}

void launchGame() {
  GameGlobal::FollowApplication();
  // Every computer draws fast enough.
  if (!engine::settings::has("GRAPHIC_HIGH")) engine::settings::setInt("GRAPHIC_HIGH", 1);
  GameGlobal::SetFrameRate();
  DataManager::get().LoadData();
}
