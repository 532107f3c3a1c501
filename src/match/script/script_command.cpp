#include "match/script/script_command.h"

#include <cstdio>

#include "engine/app.h"
#include "engine/files.h"
#include "engine/switches.h"
#include "match/script/script_player.h"

std::optional<std::string> takeScript(engine::AppOptions& options, bool hasFrameCount) {
  const auto file = engine::takeValue(options.rest, "--script", "a file");
  if (!file) return {};
  const auto bytes = engine::files::read(*file);
  if (!bytes) throw std::invalid_argument("cannot read " + *file);
  if (options.headless && !hasFrameCount) {
    constexpr double longest = 600;  // seconds; a script may await what nobody is there to do
    if (options.step == 0) options.step = 1.0 / 30;
    options.frames = static_cast<int>(longest / options.step);
  }
  return std::string(bytes->begin(), bytes->end());
}

namespace {

engine::Routine quitAfter(const ScriptPlayer& player) {
  co_await engine::until([&player] { return player.isDone(); });
  engine::World::current().requestQuit();
}

}  // namespace

void beginScript(const std::string& text, bool quitAtEnd) {
  ScriptPlayer& player = ScriptPlayer::begin(text);
  player.requested.listen(player,
                          [](const PACKET_BASE& request) { std::puts(scriptLineOf(request).c_str()); });
  if (quitAtEnd) player.start(quitAfter(player));
}
