#include "engine/routine.h"

#include "engine/log.h"
#include "engine/world.h"

namespace engine {

void PendingState::finish() {
  if (done) return;
  done = true;
  const Pending self(this);  // a waiter may drop the last handle
  const auto waiting = std::exchange(waiting_, {});
  for (const auto& [waiter, ticket] : waiting) static_cast<Execution*>(waiter.state())->wake(ticket);
}

Pending whenAll(std::vector<Pending> all) {
  std::erase_if(all, [](const Pending& one) { return one.done(); });
  if (all.empty()) return {};
  if (all.size() == 1) return all.front();
  return startFree([](std::vector<Pending> each) -> Routine {
    for (Pending& one : each) co_await one;
  }(std::move(all)));
}

RoutineHandle::RoutineHandle(Execution* execution) : Pending(execution) {}
Execution* RoutineHandle::execution() const { return static_cast<Execution*>(state()); }
void RoutineHandle::stop() const {
  if (state() != nullptr) execution()->stop();
}
void RoutineHandle::resume() const {
  if (state() != nullptr) execution()->resume();
}
void RoutineHandle::cancel() const {
  if (state() != nullptr) execution()->cancel();
}
bool RoutineHandle::running() const { return state() != nullptr && execution()->running(); }

bool Wait::suspend(Execution& execution, std::coroutine_handle<> caller) {
  execution_ = &execution;
  if (!execution.stopped_ && !execution.cancelled_ && ready()) return false;
  execution.current_ = caller;
  execution.waiting_ = this;
  ++execution.ticket_;
  if (execution.cancelled_) return false;  // await_resume throws
  if (!execution.stopped_) arm(execution);
  return true;
}

void Wait::await_resume() {
  execution_->waiting_ = nullptr;
  if (std::exchange(execution_->cancelled_, false)) throw Cancelled();
}

void PhaseWait::arm(Execution& execution) { World::current().wakeAt(phase_, execution); }
void TimeWait::arm(Execution& execution) { World::current().wakeAfter(seconds_, real_, execution); }
void PollWait::arm(Execution& execution) { World::current().wakeWhenReady(execution); }
void PendingWait::arm(Execution& execution) {
  pending_.state()->waiting_.emplace_back(Pending(&execution), execution.ticket());
}

void Execution::step(std::coroutine_handle<> from) {
  const Pending self(this);  // it may drop its own last handle
  inside_ = true;
  from.resume();
  inside_ = false;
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
  if (ended) std::exchange(ended, nullptr)(*this);
  finish();
}

void Execution::begin() {
  if (!routine_ || routine_.handle().done()) {
    if (ended) std::exchange(ended, nullptr)(*this);
    return finish();
  }
  routine_.handle().promise().execution = this;
  current_ = routine_.handle();
  step(current_);
}

void Execution::wake(uint64_t ticket) {
  if (ticket == ticket_ && running() && !inside_ && waiting_ != nullptr) step(current_);
}

void Execution::stop() {
  if (done) return;
  stopped_ = true;
  ++ticket_;
}

void Execution::resume() {
  if (done || !stopped_) return;
  stopped_ = false;
  if (inside_) return;  // stopped and resumed by itself
  if (waiting_ == nullptr || waiting_->overWhenResumed() || waiting_->ready()) return step(current_);
  ++ticket_;
  waiting_->arm(*this);
}

void Execution::cancel() {
  if (done) return;
  cancelled_ = true;
  stopped_ = false;
  ++ticket_;
  if (!inside_ && waiting_ != nullptr) step(current_);
}

RoutineHandle startFree(Routine routine, std::string_view name) {
  RoutineHandle handle(new Execution(std::move(routine), name));
  handle.execution()->begin();
  return handle;
}

}  // namespace engine
