#include <cstdio>
#include <stdexcept>

#include "app/game_global.h"
#include "app/resource_manager.h"
#include "devtools/gallery.h"
#include "devtools/table_rows.h"
#include "engine/app.h"
#include "engine/settings.h"
#include "match/local/headless.h"
#include "match/local/local_match.h"
#include "text/string_manager.h"

int main(int argc, char** argv) {
  try {
    auto options = engine::AppOptions::parse(argc, argv);
    ResourceManager::UseStoredLanguage();
    StringManager::Instance().LoadData(ResourceManager::GetLanguage(ResourceManager::LangType()));
    if (const auto code = playHeadless(options)) return *code;
    if (const auto code = devtools::printTable(options)) return *code;
    if (const auto code = devtools::openGallery(options)) return *code;

    engine::App app(options);
    engine::World world;
    GameGlobal::FollowApplication();
    // Every computer draws fast enough.
    if (!engine::settings::has("GRAPHIC_HIGH")) engine::settings::setInt("GRAPHIC_HIGH", 1);
    GameGlobal::SetFrameRate();
    if (!beginMatchAskedFor(options.rest)) GameGlobal::Instance().ChangeScene(GameGlobal::SCENE::SCENE_LOBBY);
    if (!options.rest.empty()) throw std::invalid_argument("unknown option " + options.rest.front());
    const int code = app.run(world);
    devtools::tellMissing();
    return code;
  } catch (const std::invalid_argument& problem) {
    std::fprintf(stderr, "%s\n", problem.what());
    return 2;
  }
}
