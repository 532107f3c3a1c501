#include "engine/reactive.h"

#include "engine/world.h"

namespace engine {

namespace {
Routine tellFrames(Stream<uint64_t>::Listener listener) {
  while (true) {
    guarded("every frame", [&] { listener(World::current().time.count); });
    co_await nextFrame();
  }
}
}  // namespace

Stream<uint64_t> everyFrame() {
  return Stream<uint64_t>([](Stream<uint64_t>::Listener listener) {
    const RoutineHandle running = startFree(tellFrames(std::move(listener)), "every frame");
    return Subscription([running] { running.end(); });
  });
}

}  // namespace engine
