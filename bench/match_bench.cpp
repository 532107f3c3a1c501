// A match that is played by chance, with all that is seen of it.
#include <benchmark/benchmark.h>

#include "app/game_global.h"
#include "engine/frame_list.h"
#include "engine/random.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "match/local/chance_player.h"
#include "match/local/local_match.h"

namespace {

struct PlayedMatch {
  engine::World world;
  PlayedMatch() {
    engine::random::seed(7);
    beginLocalMatch(localMatch(LocalMatchKind::two));
    while (!world.findComponent<ingame_main>()) world.frame(1.0 / 30);
    const auto main = world.findComponent<ingame_main>();
    main->object().add<ChancePlayer>().Init(*main, 7);
    while (world.time.now < 60) world.frame(1.0 / 30);  // some houses stand by then
  }
  ~PlayedMatch() { GameGlobal::DoReset(); }
};

void matchFrame(benchmark::State& state) {
  PlayedMatch match;
  engine::FrameList frame;
  for (auto _ : state) {
    match.world.frame(1.0 / 60);
    recordFrame(frame);
  }
}
BENCHMARK(matchFrame)
    ->Unit(benchmark::kMicrosecond)
    ->Iterations(2000)
    ->Repetitions(3)
    ->ReportAggregatesOnly();

}  // namespace
