/*
 * Puts the program back to its first start: one function resets what memory holds, the other
 * deletes what was stored. Both reload the settings, since either may leave values in memory that
 * no longer match the files.
 */
#include "testing/fresh_start.h"

#include <unistd.h>

#include <filesystem>

#include "app/game_global.h"
#include "core/mlog.h"
#include "core/program_state.h"
#include "data/tables/data_manager.h"
#include "engine/app.h"
#include "engine/assets.h"
#include "engine/files.h"
#include "engine/input.h"
#include "engine/random.h"
#include "engine/settings.h"
#include "platform/desktop/back_end.h"
#include "text/string_manager.h"

namespace {

// PAVLEK_SCREEN=960x720 has all tests play on a screen of another shape.
void resizeScreen() {
  int width = 1280, height = 720;
  // A value without "x", such as 960, changes the width alone and keeps the height of 720.
  if (const char* given = std::getenv("PAVLEK_SCREEN")) std::sscanf(given, "%dx%d", &width, &height);
  engine::Screen::resize(width, height);
}

}  // namespace

void forgetProgram() {
  GameGlobal::DoReset();
  DataManager::DoReset();
  StringManager::DoReset();
  ProgramState::forgetAll();
  MLog::SetLogEnable(true);  // logged errors count like all others
  desktop::recordCalls();
  desktop::useBrowser([](const std::string&) { return true; });

  engine::settings::reload();
  engine::Input::get() = {};
  resizeScreen();
  engine::App::setFrameRate(30);
  engine::assets::recordMissing(false);
  engine::random::seed(1);
}

void emptyHome() {
  namespace fs = std::filesystem;
  // Worked out once for each process; the process number keeps test programs that run side by side
  // out of each other's files.
  static const fs::path home = [] {
    const char* given = std::getenv("PAVLEK_HOME");
    return (given != nullptr && *given != '\0' ? given : fs::temp_directory_path()) /
           ("pavlek_test_" + std::to_string(getpid()));
  }();
  fs::remove_all(home);
  engine::files::setPersistentData(home.string());
  engine::settings::reload();
}
