#include "start/launch.h"

#include <sys/resource.h>

#include <cstdio>

#include "app/device_checks.h"
#include "app/game_global.h"
#include "core/build_setting.h"
#include "core/bundles.h"
#include "core/graphics.h"
#include "core/resource_manager.h"
#include "data/tables/data_manager.h"
#include "engine/files.h"
#include "engine/log_output.h"
#include "net/web/web_define_url.h"
#include "platform/front/tessly_controller.h"
#include "session/system_manager.h"
#include "text/format.h"
#include "text/string_manager.h"

namespace {

bool logWaits = false;  // for another start to release the home

// Each downloaded bundle stays open, and systems allow 1024 files to a program that doesn't ask for more.
void allowManyFiles() {
  constexpr rlim_t enough = 1 << 16;
  rlimit files{};
  getrlimit(RLIMIT_NOFILE, &files);
  files.rlim_cur = std::max(files.rlim_cur, std::min(files.rlim_max, enough));
  setrlimit(RLIMIT_NOFILE, &files);
}

}  // namespace

void loadLanguage() {
  ResourceManager::UseStoredLanguage();
  StringManager::Instance().LoadData(ResourceManager::GetLanguage(ResourceManager::LangType()));
}

void CheckLanguage() {
  constexpr auto indonesia = "510";
  const std::string ofDevice =
      TesslyController::instance().GetMCC() == indonesia ? "id" : TesslyController::GetCurrentLanguage();
  const int32_t wanted = util::GetTesslyLanguage(storedLanguage.exists() ? storedLanguage.get() : ofDevice);
  const bool isTranslated = ResourceManager::HasBytes(text::format("{0}/Update_Patch/Data/String_{1}",
                                                                   StringManager::ExcludeAssetBundlePath,
                                                                   ResourceManager::GetLanguage(wanted)));
  ResourceManager::SetLangType(isTranslated ? wanted : ResourceManager::LANGUAGE_TYPE::LT_ENGLISH);
  StringManager::Instance().LoadFirstData(ResourceManager::GetLanguage(ResourceManager::LangType()));
}

void startClient() {
  allowManyFiles();
  BuildSetting::_useResources = false;
  bundles().SetReady();
  bundles().FullUnload();
  if (!engine::files::claimHome()) return engine::World::current().loadScene("scene_home_taken");
  if (logWaits) logToHome();
  WebDefineURL::IsVersionServerQA();  // before anybody looks at BuildSetting::_isQA
  GameGlobal::FollowApplication();
  SystemManager::Instance();
  engine::World::current().loadScene("scene_splash");
}

void logToHome() {
  logWaits = !engine::files::claimHome();
  if (logWaits) return;
  const std::string home = engine::files::persistentData(), path = home + "/log.txt";
  std::rename(path.c_str(), (home + "/log_before.txt").c_str());
  const int log = engine::files::create(path);  // open until the program ends
  if (log < 0) return;
  std::FILE* const file = ::fdopen(log, "w");
  std::setvbuf(file, nullptr, _IOLBF, BUFSIZ);
  engine::setLogOutput(file);
}

void launchGame() {
  GameGlobal::FollowApplication();
  // Every computer is fast enough for the finest graphics.
  if (!options::graphics.exists()) options::graphics.set(options::Graphics::high);
  GameGlobal::SetFrameRate();
  DataManager::get().LoadData();
}
