#include "start/launch.h"

#include "app/game_global.h"
#include "core/resource_manager.h"
#include "data/tables/data_manager.h"
#include "engine/settings.h"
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

void launchGame() {
  GameGlobal::FollowApplication();
  // Every computer draws fast enough.
  if (!engine::settings::has("GRAPHIC_HIGH")) engine::settings::setInt("GRAPHIC_HIGH", 1);
  GameGlobal::SetFrameRate();
  DataManager::get().LoadData();
}
