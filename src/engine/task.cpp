/*
 * Carries a cancellation from its source to running tasks. `cancel` marks the shared state and
 * calls the listeners; the one made by `cuts` cancels the execution it runs in, and `cuts` turns
 * the resulting exception into an answer. Linked sources and components join in as listeners of
 * the same sort.
 */
#include "engine/task.h"

#include "engine/component.h"

namespace engine {

void logForgotten(const std::exception_ptr& error) {
  try {
    std::rethrow_exception(error);
  } catch (const Cancelled&) {
  } catch (...) {
    logCaught("task");
  }
}

Cancellation::Cancellation() : state_(std::make_shared<State>()) {}

Cancellation Cancellation::of(Component& component) {
  Cancellation made;
  component.whenDestroyed([made] { made.cancel(); });
  return made;
}

Cancellation Cancellation::any(std::initializer_list<Cancellation> sources) {
  Cancellation made;
  for (const Cancellation& source : sources)
    made.state_->sources += source.whenCancelled([state = std::weak_ptr(made.state_)] {
      if (const auto linked = state.lock()) Cancellation(linked).cancel();
    });
  return made;
}

void Cancellation::cancel() const {
  // A listener may destroy the object this was called on, so the state is held here until the end.
  const auto state = state_;
  // Marked before the listeners run, so a second call, even from one of them, does nothing.
  if (std::exchange(state->cancelled, true)) return;
  state->listeners.each([](const std::function<void()>& action) { guarded("cancellation", action); });
  state->listeners.clear();
}

Subscription Cancellation::whenCancelled(std::function<void()> action) const {
  if (!cancelled()) return state_->listeners.add(std::move(action));
  action();
  return {};
}

namespace {
// The execution that the awaiting coroutine is a part of.
struct Self {
  Execution* execution = nullptr;
  // Not ready, so that `await_suspend` is called and sees the caller's promise; its false then
  // resumes the caller without a wait.
  bool await_ready() { return false; }
  template <class Promise>
  bool await_suspend(std::coroutine_handle<Promise> caller) {
    execution = caller.promise().execution;
    return false;
  }
  Execution& await_resume() { return *execution; }
};
}  // namespace

Task<bool> Cancellation::cuts(Routine routine) const {
  // Passed as parameters and not captured: the coroutine keeps its own copies, while captures
  // would vanish with the temporary lambda.
  return [](Cancellation source, Routine routine) -> Task<bool> {
    // The routine is not even begun when the source was cancelled before.
    if (source.cancelled()) co_return true;
    Execution& self = co_await Self();
    Subscription cut = source.whenCancelled([handle = RoutineHandle(&self)] { handle.cancel(); });
    try {
      co_await std::move(routine);
    } catch (const Cancelled&) {
      // A cancellation that came from elsewhere is not this source's to swallow and goes on to the
      // caller.
      if (!source.cancelled()) throw;
    }
    // The cancellation is forgotten here. One that came after the routine's last wait would otherwise be
    // thrown at the next wait of the caller.
    if (source.cancelled()) self.forgetCancel();
    co_return source.cancelled();
  }(*this, std::move(routine));
}

RoutineHandle Cancellation::start(Routine routine) const {
  return startFree([](Cancellation source, Routine routine) -> Routine {
    co_await source.cuts(std::move(routine));
  }(*this, std::move(routine)));
}

}  // namespace engine
