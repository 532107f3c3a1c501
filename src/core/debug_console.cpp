#include "core/debug_console.h"

#include "core/program_state.h"
#include "core/saved.h"

namespace {

// The key in the settings, and also the value stored there while cheats are on.
constexpr const char* cheatKey = "IsIngameCheat";

const ProgramState forgotten{[] {
  DebugConsole::_isDebugShop = DebugConsole::_isDebugEndingPopup = false;
  DebugConsole::WORLD_RUN_LOG = true;
}};

}  // namespace

DebugConsole& DebugConsole::Instance() {
  static DebugConsole instance;
  return instance;
}

bool DebugConsole::IsIngameCheat() { return DeviceSaved<std::string>(cheatKey).get() == cheatKey; }

void DebugConsole::SetIngameCheat(bool on) {
  if (on != IsIngameCheat()) DeviceSaved<std::string>(cheatKey).set(on ? cheatKey : "");
}
