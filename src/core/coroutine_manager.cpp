/*
 * Counts tracked routines and tells when none is left. StartTrackedCoroutine raises the count, and
 * track waits for the routine, lowers the count and tells the listeners at zero. Both forms of
 * Invoke wrap the action in a small routine and leave the count alone.
 */
#include "core/coroutine_manager.h"

#include "engine/log.h"

namespace {

const engine::ComponentClass<CoroutineManager> registered{"CoroutineManager"};

engine::Routine later(std::function<void()> action, float waitTime) {
  co_await engine::seconds(waitTime);
  action();
}

engine::Routine after(engine::Routine routine, std::function<void()> action) {
  co_await std::move(routine);
  if (action) action();
}

}  // namespace

void CoroutineManager::StartTrackedCoroutine(engine::Routine routine, std::string_view name) {
  // Counted before the start, so that a routine which ends at once can't take the count below
  // zero.
  ++tracked_;
  engine::log("[Camp][StartTrackedCoroutine] Add " + std::string(name));
  start(track(std::move(routine), std::string(name)));
}

engine::Routine CoroutineManager::track(engine::Routine routine, std::string name) {
  // Started on its own, so that an error in it still counts as its end.
  co_await start(std::move(routine), name);
  engine::log("[Camp][TrackCoroutine] Remove " + name);
  // With two tracked, the first to end leaves 1 and returns here.
  if (--tracked_ > 0) co_return;
  if (OnAllCoroutinesComplete.watched())
    OnAllCoroutinesComplete();
  else
    engine::log("[Camp][TrackCoroutine] Not Invoke Callback Function is NULL!");
}

engine::RoutineHandle CoroutineManager::Invoke(std::function<void()> action, float waitTime) {
  return start(later(std::move(action), waitTime));
}

engine::RoutineHandle CoroutineManager::Invoke(engine::Routine routine, std::function<void()> action) {
  return start(after(std::move(routine), std::move(action)));
}
