#include "devtools/match_command.h"

#include <cstdio>
#include <thread>

#include "app/game_global.h"
#include "devtools/practice_command.h"
#include "engine/app.h"
#include "engine/numbers.h"
#include "engine/random.h"
#include "engine/switches.h"
#include "match/core/ingame_main.h"
#include "match/local/local_match.h"
#include "match/local/unseen_match.h"
#include "start/launch.h"

namespace devtools {

namespace {

engine::Routine logInAndPlay(uint64_t seed, std::optional<int>& code) {
  try {
    if (!co_await beLoggedIn(static_cast<int64_t>(seed % INT32_MAX) + 1))
      throw std::runtime_error("No game server answers. ./play starts one.");
    const std::string line = co_await playUnseenMatch(Define::PLAY_TYPE::PLAY_TYPE_FREE_INDIVIDUAL_2, seed);
    std::puts(line.c_str());
    code = 0;
  } catch (const std::runtime_error& problem) {
    std::fprintf(stderr, "%s\n", problem.what());
    code = 1;
  }
}

}  // namespace

std::optional<uint64_t> takeSeed(std::vector<std::string>& words) {
  const auto text = engine::takeValue(words, "--seed", "a number");
  if (!text) return {};
  const auto seed = engine::toNumber<uint64_t>(*text);
  if (!seed) throw std::invalid_argument("--seed takes a number");
  engine::random::seed(*seed);
  return seed;
}

std::optional<AskedMatch> takeMatch(std::vector<std::string>& words) {
  constexpr const char* names = "two, computer or demo";
  static const std::map<std::string, AskedMatch> kinds{
      {"two", AskedMatch::two}, {"computer", AskedMatch::computer}, {"demo", AskedMatch::demo}};
  const auto kind = engine::takeValue(words, "--match", names);
  if (!kind) return {};
  if (!kinds.contains(*kind)) throw std::invalid_argument(std::string("--match takes ") + names);
  return kinds.at(*kind);
}

void beginMatch(AskedMatch match) {
  if (match == AskedMatch::two) {
    beginLocalMatch();
    return logInAfterMatch();
  }
  global().ChangeScene(GameGlobal::SCENE::SCENE_LOBBY);
  beginPracticeMatch(match == AskedMatch::demo);
}

std::optional<int> playHeadless(const engine::AppOptions& options, std::optional<uint64_t> seed) {
  using namespace std::chrono;
  if (!options.headless || options.frames != 0 || !options.rest.empty()) return {};
  std::optional<int> code;
  engine::World world;
  launchGame();
  engine::startFree(logInAndPlay(seed.value_or(static_cast<uint64_t>(std::time(nullptr))), code), "headless");

  // Playing takes no real time here, but waiting for the server does.
  constexpr auto patience = seconds(60);
  constexpr auto pause = milliseconds(1);
  for (auto busyAt = steady_clock::now(); !code;) {
    const auto main = world.findComponent<ingame_main>();
    if (main && !main->isIdle()) {
      busyAt = steady_clock::now();
      world.frame(1);
    } else if (steady_clock::now() - busyAt < patience) {
      std::this_thread::sleep_for(pause);
      world.frame(duration<double>(pause).count());
    } else {
      std::fputs("The game server has fallen silent.\n", stderr);
      code = 1;
    }
  }
  return code;
}

}  // namespace devtools
