#include "core/single_routines.h"

#include "core/game_state.h"

namespace util {

namespace {

struct SingleRoutines {
  struct Entry {
    engine::Ref<const engine::Component> host;
    std::string kind;
    engine::RoutineHandle routine;
  };
  std::vector<Entry> _singleRoutines;
};
auto& entries() { return gameState<SingleRoutines>()._singleRoutines; }

}  // namespace

engine::RoutineHandle StartSingleRoutine(engine::Component& host, std::string_view kind,
                                         engine::Routine routine) {
  StopSingleRoutine(host, kind);
  std::erase_if(entries(), [](const auto& entry) { return entry.routine.done(); });
  const engine::RoutineHandle started = host.start(std::move(routine), kind);
  entries().push_back({host, std::string(kind), started});
  return started;
}

void StopSingleRoutine(const engine::Component& host, std::string_view kind) {
  for (const auto& entry : std::vector(entries()))  // one that ends may start another
    if (entry.host.get() == &host && entry.kind == kind) entry.routine.end();
}

void ClearSingleRoutines() { entries().clear(); }

}  // namespace util
