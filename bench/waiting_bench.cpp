// What a player waits for, in real time: the game in this program, the servers in another. Where there is a
// display it has its window.
#include <benchmark/benchmark.h>
#include <sys/resource.h>
#include <unistd.h>

#include "app/game_global.h"
#include "engine/app.h"
#include "engine/device.h"
#include "net/web/web_define_url.h"
#include "platform/front/tessly_controller.h"
#include "start/launch.h"
#include "start/login/login_scene.h"
#include "testing/fresh_start.h"

namespace {

// Answers the address of servers that end with this program.
std::string startServers(const std::string& account) {
  const std::string command =
      "exec \"" PAVLEK_SERVERS "\" --with " + std::to_string(getpid()) + " --account " + account;
  std::FILE* const output = popen(command.c_str(), "r");  // closing it would wait for their end
  char address[64] = "";
  if (output == nullptr || std::fgets(address, sizeof address, output) == nullptr)
    throw std::runtime_error("no servers");
  return std::string(address, std::strcspn(address, "\n"));
}

struct Reading {
  std::chrono::steady_clock::time_point clock = std::chrono::steady_clock::now();
  std::clock_t processor = std::clock();
  uint64_t frames = engine::World::current().time.count;
};

engine::Routine enterTheLobby(benchmark::State& state) {
  TesslyController::instance().InitTessly();
  co_await engine::until([] { return !TesslyController::instance().globalServerConnecting; });
  global().ChangeScene(SCENE::SCENE_LOGIN);
  co_await engine::until([] { return LoginSceneMessage::current() != nullptr; });
  co_await engine::seconds(1);

  const Reading before;
  LoginSceneMessage::current()->SendLoginProcessData();
  co_await engine::until([] { return global().currentScene == SCENE::SCENE_LOBBY; });
  co_await engine::endOfFrame();
  const Reading after;
  state.SetIterationTime(std::chrono::duration<double>(after.clock - before.clock).count());
  state.counters["ms of work"] = 1000.0 * double(after.processor - before.processor) / CLOCKS_PER_SEC;
  state.counters["frames"] = double(after.frames - before.frames);
  co_await engine::seconds(3);
  state.counters["MB"] = double(engine::device::memory().used >> 20);
  engine::World::current().requestQuit();
}

// Measures the time from "play" to the lobby. The counter "ms of work" tells how much of it was work; the
// rest is waiting.
void fromPlayToTheLobby(benchmark::State& state, const std::string& account) {
  const std::string address = startServers(account);
  for (auto _ : state) {
    emptyHome();
    forgetProgram();
    loadLanguage();
    engine::App app({.headless = std::getenv("DISPLAY") == nullptr});
    engine::World world;
    launchGame();
    WebDefineURL::UseServicesAt(address);
    engine::startFree(enterTheLobby(state));
    app.run(world);
  }
}
void inMilliseconds(benchmark::internal::Benchmark* benchmark) {
  benchmark->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1)->Repetitions(3);
}
BENCHMARK_CAPTURE(fromPlayToTheLobby, sample, "sample")->Apply(inMilliseconds);
BENCHMARK_CAPTURE(fromPlayToTheLobby, with3000Cards, "hoarder")->Apply(inMilliseconds);

// The program as a whole. The reference is one that only tells its switches.
void startingTheGame(benchmark::State& state, const std::string& switches) {
  const auto worked = [] {
    rusage children{};
    getrusage(RUSAGE_CHILDREN, &children);
    return double(children.ru_utime.tv_sec + children.ru_stime.tv_sec) * 1e3 +
           double(children.ru_utime.tv_usec + children.ru_stime.tv_usec) / 1e3;
  };
  for (auto _ : state) {
    const double before = worked();
    const auto begun = std::chrono::steady_clock::now();
    if (std::system(("\"" PAVLEK_GAME "\" " + switches + " >/dev/null 2>&1").c_str()) != 0)
      state.SkipWithError("it needs a display");
    state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - begun).count());
    state.counters["ms of work"] = worked() - before;
  }
}
BENCHMARK_CAPTURE(startingTheGame, upToTheFirstPicture, "--frames 1")->Apply(inMilliseconds);
BENCHMARK_CAPTURE(startingTheGame, withoutAGame, "--help")->Apply(inMilliseconds);

}  // namespace
