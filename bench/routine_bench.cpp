/*
 * Measures what coroutines cost a world's frame, both asleep and resumed every time. The routines
 * are started before the loop, and each iteration then runs one frame. Virtual calls on separately
 * allocated objects serve as the reference for resuming.
 */
#include <benchmark/benchmark.h>

#include "engine/world.h"

namespace {

using namespace engine;

// At 0.01 s a frame it would take 10^11 frames to wake, so it sleeps throughout.
Routine sleeper() { co_await seconds(1e9); }
// Never ends by itself, so count has to stay valid for as long as frames are run.
Routine runner(uint64_t* count) {
  while (true) {
    ++*count;
    co_await nextFrame();
  }
}

// A frame with so many sleeping routines; with none it is the reference.
void framesWithSleepers(benchmark::State& state) {
  World world;
  for (int i = 0; i < state.range(0); ++i) startFree(sleeper());
  for (auto _ : state) world.frame(0.01);
}
BENCHMARK(framesWithSleepers)->Arg(0)->Arg(100'000);

void resumedRoutines(benchmark::State& state) {
  World world;
  uint64_t count = 0;
  for (int i = 0; i < state.range(0); ++i) startFree(runner(&count));
  for (auto _ : state) world.frame(0.01);
  benchmark::DoNotOptimize(count);
  state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(resumedRoutines)->Arg(1000)->Arg(10'000);

// The reference: the same work as a virtual call on as many objects.
struct Counter {
  virtual ~Counter() = default;
  virtual void step(uint64_t& count) { ++count; }
};
void virtualCalls(benchmark::State& state) {
  std::vector<std::unique_ptr<Counter>> all;
  for (int i = 0; i < state.range(0); ++i) all.push_back(std::make_unique<Counter>());
  uint64_t count = 0;
  for (auto _ : state)
    for (const auto& one : all) {
      // Hides the object from the optimizer, which could otherwise replace the virtual call by a
      // plain addition.
      benchmark::DoNotOptimize(one.get());
      one->step(count);
    }
  benchmark::DoNotOptimize(count);
  state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(virtualCalls)->Arg(1000)->Arg(10'000);

}  // namespace
