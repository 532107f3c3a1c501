/*
 * Runs routines step by step. A wait suspends the coroutine, notes itself in its `Execution` and
 * arranges a wake-up with the present ticket; `wake` then steps the coroutine on to its next wait
 * or its end. Stopping, resuming and cancelling raise the ticket, so wake-ups arranged earlier do
 * nothing. When a routine ends it leaves its host and wakes those who wait for it.
 */
#include "engine/routine.h"

#include "engine/component.h"
#include "engine/log.h"
#include "engine/world.h"

namespace engine {

namespace {
constinit Cause presentCause = Cause::program;
}

Cause cause() { return presentCause; }
void setCause(Cause cause) { presentCause = cause; }

// `done` is set and the list moved out before anybody is woken, because a waiter runs inside this
// call and may ask for `done` or finish this again.
void PendingState::finish() {
  if (done) return;
  done = true;
  const Pending self(this);  // a waiter may drop the last handle
  const auto waiting = std::exchange(waiting_, {});
  for (const auto& [waiter, ticket] : waiting) static_cast<Execution*>(waiter.state())->wake(ticket);
}

void PendingState::finishLater() {
  if (done) return;
  done = true;
  for (const auto& [waiter, ticket] : std::exchange(waiting_, {}))
    if (World::exists()) World::current().wakeSoon(*static_cast<Execution*>(waiter.state()), ticket);
}

void Completion::cancel() const {
  if (state()->done) return;
  // Must come before `finish`: the waiters run inside it and look at this flag to know whether to
  // throw.
  state()->cancelled = true;
  state()->finish();
}

// Those that are done already are dropped; with none left the empty handle counts as done, and a
// single one is returned itself. The routine awaits the others in turn, which takes as long as the
// slowest, since one that has ended meanwhile is passed without a pause.
Pending whenAll(std::vector<Pending> all) {
  std::erase_if(all, [](const Pending& one) { return one.done(); });
  if (all.empty()) return {};
  if (all.size() == 1) return all.front();
  // The list is a parameter and not a capture, so it lives in the coroutine's frame after the
  // lambda is gone.
  return startFree([](std::vector<Pending> each) -> Routine {
    for (Pending& one : each) {
      try {
        co_await one;
      } catch (const Cancelled&) {  // ended as well, so the others are still waited for
      }
    }
  }(std::move(all)));
}

void RoutineHandle::stop() const {
  if (state() != nullptr) execution()->stop();
}
void RoutineHandle::resume() const {
  if (state() != nullptr) execution()->resume();
}
void RoutineHandle::cancel() const {
  if (state() != nullptr) execution()->cancel();
}
void RoutineHandle::end() const {
  if (state() != nullptr) execution()->end();
}
bool RoutineHandle::running() const { return state() != nullptr && execution()->running(); }

// False lets the coroutine go on at once, true leaves it suspended. A stopped routine stays
// suspended without arming its wait; `resume` does that later.
bool Wait::suspend(Execution& execution, std::coroutine_handle<> caller) {
  execution_ = &execution;
  if (!execution.stopped_ && !execution.cancelled_ && ready()) return false;
  execution.current_ = caller;
  execution.waiting_ = this;
  ++execution.ticket_;
  if (execution.cancelled_) return false;  // await_resume throws
  if (execution.stopped_) return true;
  try {
    arm(execution);
  } catch (...) {
    // The exception comes out at the `co_await`, so the routine is running again and no longer
    // waits.
    execution.waiting_ = nullptr;
    throw;
  }
  return true;
}

void PhaseWait::arm(Execution& execution) { World::current().wakeAt(phase_, execution); }
void TimeWait::arm(Execution& execution) { World::current().wakeAfter(seconds_, real_, execution); }
void PollWait::arm(Execution& execution) { World::current().wakeWhenReady(execution); }
void PendingWait::arm(Execution& execution) {
  // The list holds a handle on the waiting execution, which keeps it alive until the wake-up.
  // `state` isn't null here, as both callers of `arm` have found `ready` false before.
  pending_.state()->waiting_.emplace_back(Pending(&execution), execution.ticket());
}

void PendingWait::await_resume() {
  Wait::await_resume();
  if (pending_.state() != nullptr && pending_.state()->cancelled) throw Cancelled();
}

namespace {
Execution* allExecutions = nullptr;
}

Execution::Execution(Routine routine, std::string_view name)
    : routine_(std::move(routine)), name_(name), next_(allExecutions) {
  if (next_ != nullptr) next_->previous_ = this;
  allExecutions = this;
}

Execution::~Execution() {
  if (next_ != nullptr) next_->previous_ = previous_;
  (previous_ != nullptr ? previous_->next_ : allExecutions) = next_;
}

void Execution::endAll() {
  std::vector<RoutineHandle> all;
  // Handles are collected first, because ending one may delete executions and change the list.
  for (Execution* one = allExecutions; one != nullptr; one = one->next_) all.emplace_back(one);
  for (const RoutineHandle& one : all) one.execution()->end();
}

void Execution::step() {
  const Pending self(this);  // it may drop its own last handle
  inside_ = true;
  {
    const Because why(cause_);
    // A wake-up that comes while the routine is still inside `resume` only sets `woken_`; the loop
    // then resumes it once it is suspended. Resuming a coroutine that isn't suspended would be
    // undefined.
    do {
      woken_ = false;
      current_.resume();
    } while (woken_);
    cause_ = cause();
  }
  inside_ = false;
  // `end` was called from within the routine, which couldn't free its own frame while running.
  if (ending_) return free();
  if (!routine_.handle().done()) return;
  waiting_ = nullptr;
  if (const auto error = routine_.handle().promise().error) {
    try {
      std::rethrow_exception(error);
    } catch (const Cancelled&) {  // ends quietly
    } catch (...) {
      logCaught(name_.empty() ? "routine" : name_.c_str());
    }
  }
  leaveHost();
  finish();
}

void Execution::begin() {
  if (!routine_ || routine_.handle().done()) {
    leaveHost();
    return finish();
  }
  // Waits find their execution through the promise, and nested tasks copy it from their caller, so
  // it has to be there before the first step.
  routine_.handle().promise().execution = this;
  current_ = routine_.handle();
  step();
}

void Execution::wake(uint64_t ticket) {
  if (ticket != ticket_ || !running() || waiting_ == nullptr) return;
  if (inside_)
    woken_ = true;  // what it waits for was there before the wait had begun
  else
    step();
}

void Execution::leaveHost() {
  if (host_) host_->forget(*this);
}

void Execution::stop() {
  if (done) return;
  stopped_ = true;
  woken_ = false;
  // Makes the wake-up that was already arranged stale. `waiting_` stays, so that `resume` knows
  // where the routine stands.
  ++ticket_;
}

void Execution::resume() {
  if (done || ending_ || !stopped_) return;
  stopped_ = false;
  if (inside_) return;  // the routine has stopped and resumed itself
  // Waits for a time or a phase count as over, so the routine goes on inside this call. Waits for
  // an end or a test are armed again under a new ticket, unless they are ready.
  if (waiting_ == nullptr || waiting_->overWhenResumed() || waiting_->ready()) return step();
  ++ticket_;
  waiting_->arm(*this);
}

void Execution::cancel() {
  if (done || ending_) return;
  cancelled_ = true;
  // A paused routine has to run as well, so that `await_resume` can throw at its wait.
  stopped_ = false;
  ++ticket_;
  if (waiting_ == nullptr) return;  // the routine is running, and will be cancelled at its next wait
  if (inside_)
    woken_ = true;
  else
    step();
}

void Execution::end() {
  if (done || ending_) return;
  ending_ = true;
  stop();
  if (!inside_) free();
}

void Execution::free() {
  const Pending self(this);
  // The wait lives in the coroutine's frame, which the next line destroys along with the routine's
  // locals.
  waiting_ = nullptr;
  routine_ = Routine();
  leaveHost();
  finishLater();
}

RoutineHandle startFree(Routine routine, std::string_view name) {
  // This handle keeps the execution alive during its first step. The routine may have ended by the
  // time it is returned.
  RoutineHandle handle(new Execution(std::move(routine), name));
  handle.execution()->begin();
  return handle;
}

}  // namespace engine
