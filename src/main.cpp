#include <cstdio>
#include <stdexcept>

#include "core/deployment.h"
#include "devtools/bench.h"
#include "devtools/debug_switch.h"
#include "devtools/gallery.h"
#include "devtools/inspector.h"
#include "devtools/match_command.h"
#include "devtools/overlays.h"
#include "devtools/packet_log.h"
#include "devtools/table_rows.h"
#include "devtools/template_tools.h"
#include "engine/app.h"
#include "engine/assets.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/log_output.h"
#include "engine/switches.h"
#include "match/script/script_command.h"
#include "start/launch.h"

namespace {

constexpr auto help = R"(Without a switch the game opens in a window.

--match two|computer|demo  begins with a match: two people, against the computer, the computer alone
--seed N                   lets chance repeat itself
--headless [--seed N]      plays a match against the server without a window and prints how it ended
--script FILE              plays a match as the file tells it (docs/the-match.md); also with --shot
--server ADDRESS           of the servers; without it ./play starts stand-ins (docs/stand-in-servers.md)
--account KIND             what ./play's stand-ins give the player: sample, new, returning, hoarder or none
--contest KIND             which tournament they hold first: cup, league or final
--season KIND              which season of the national war is fought from the start: war, battle, arena or restrict
--strict                   has ./play's stand-ins answer late and refuse now and then (docs/stand-in-servers.md)
--debug fps,clock,cheats   shows what only developers see (docs/developer-tools.md)
--log                      writes the log to the terminal instead of the file log.txt in the game's home
--size 1280x720            of the window
--shot FILE.png            draws without a window; the picture is of the last frame, with --every N of each N-th
--frames N, --step SECONDS how many frames (60), and how long each lasts; with servers always 1/30
--show TEMPLATE            shows a template and plays its clips; --clip NAME only that one
--list, --missing          all templates; what was looked up and not found
--table FILE               the rows of a table, as the last update has brought it
--packets FILE             the messages of a recorded game
--inspect                  the terminal looks into whatever runs, and changes it (docs/developer-tools.md)
--bench NAME               throw, bounce or colors: dice and pieces without a game around them
--code TEMPLATE WIDGET...  the members with which a screen binds these widgets
--relink OLD[,OLD2] NEW    templates that name one of the old ones name the new one)";

void requireContent() {
  engine::setLogOutput(nullptr);  // it would say the same in other words
  const bool isThere = !engine::assets::list("Prefab", "xml").empty();
  engine::setLogOutput(stderr);
  if (!isThere)
    throw std::runtime_error("The game's content is not in " + engine::assets::folder() +
                             ". ./play builds it; PAVLEK_DATA names another folder.");
}

}  // namespace

int main(int argc, char** argv) {
  try {
    auto options = engine::AppOptions::parse(argc, argv);
    if (std::ranges::count(options.rest, "--help") != 0) {
      std::puts(help);
      return 0;
    }
    takeServerSwitch(options.rest);
    const bool logsToTerminal = engine::takeSwitch(options.rest, "--log") || options.headless;
    devtools::takeInspect(options.rest);
    requireContent();
    if (!options.rest.empty()) loadLanguage();  // a plain start has other texts until all is downloaded
    const auto seed = devtools::takeSeed(options.rest);
    if (const auto code = devtools::playHeadless(options, seed)) return *code;
    if (const auto code = devtools::printTable(options)) return *code;
    if (const auto code = devtools::printPackets(options)) return *code;
    if (const auto code = devtools::runTemplateTool(options)) return *code;
    if (const auto code = devtools::openGallery(options)) return *code;
    if (const auto code = devtools::openBench(options)) return *code;

    const auto overlays = devtools::takeDebugSwitch(options.rest);
    const auto match = devtools::takeMatch(options.rest);
    const auto script = takeScript(options, std::count(argv, argv + argc, std::string_view("--frames")) != 0);
    if (!options.rest.empty()) throw std::invalid_argument("unknown option " + options.rest.front());

    // Servers go by the clock: with them, pictures may not be ahead of it.
    if (!script && match != devtools::AskedMatch::two) options.step = 0;

    engine::App app(options);
    if (!engine::files::claimHome())
      engine::logWarning("Another start of the game uses " + engine::files::persistentData());
    if (!logsToTerminal) logToHome();
    engine::World world;
    devtools::startInspector();
    if (script || match) launchGame();
    if (script)
      beginScript(*script, options.headless);
    else if (match)
      devtools::beginMatch(*match);
    else
      startClient();
    devtools::showOverlays(overlays);
    const int code = app.run(world);
    devtools::tellMissing();
    return code;
  } catch (const std::invalid_argument& problem) {
    std::fprintf(stderr, "%s\n", problem.what());
    return 2;
  } catch (const std::exception& problem) {
    std::fprintf(stderr, "%s\n", problem.what());
    return 1;
  }
}
