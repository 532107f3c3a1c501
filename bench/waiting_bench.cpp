// What a player waits for, in real time: the game in this program, the servers in another.
#include <benchmark/benchmark.h>
#include <unistd.h>

#include "app/game_global.h"
#include "engine/app.h"
#include "net/web/web_define_url.h"
#include "platform/front/tessly_controller.h"
#include "start/launch.h"
#include "start/login/login_scene.h"
#include "testing/fresh_start.h"

namespace {

using SCENE = SceneFlow::SCENE;

// Answers the address of servers that end with this program.
std::string startServers(const std::string& account) {
  const std::string command =
      "exec " PAVLEK_SERVERS " --with " + std::to_string(getpid()) + " --account " + account;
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
  GameGlobal::Instance().ChangeScene(SCENE::SCENE_LOGIN);
  co_await engine::until([] { return LoginSceneMessage::current() != nullptr; });
  co_await engine::seconds(1);

  const Reading before;
  LoginSceneMessage::current()->SendLoginProcessData();
  co_await engine::until([] { return GameGlobal::Instance().currentScene == SCENE::SCENE_LOBBY; });
  co_await engine::endOfFrame();
  const Reading after;
  state.SetIterationTime(std::chrono::duration<double>(after.clock - before.clock).count());
  state.counters["ms of work"] = 1000.0 * double(after.processor - before.processor) / CLOCKS_PER_SEC;
  state.counters["frames"] = double(after.frames - before.frames);
  engine::World::current().requestQuit();
}

// Beside it stands the work that was done meanwhile: the rest is waiting.
void fromPlayToTheLobby(benchmark::State& state, const std::string& account) {
  const std::string address = startServers(account);
  for (auto _ : state) {
    emptyHome(), forgetProgram(), loadLanguage();
    engine::App app({.headless = true});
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

}  // namespace
