// What happens over time, as coroutines on the main thread:
//
//   Routine turnStart(P_GC_GIVE_TURN m) {
//     co_await player.OnGetTurn();
//     co_await seconds(0.3f);
//   }
//   component.start(turnStart(m));
//
// A routine may outlive whoever called it. So it takes records and texts by value, table rows by pointer, and by
// reference only objects that live as long as its component. No capturing lambda is a coroutine: it would dangle.
#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/cause.h"
#include "engine/ref.h"

namespace engine {

class Component;
class Execution;

// The points of a frame at which something can wait to go on, in their order. The hooks `update` come before
// the routines, `animate` and `lateUpdate` before the phase of that name.
enum class Phase {
  input,
  fixedStep,
  routines,
  update,
  endOfUpdate,
  animation,
  lateUpdate,
  destroy,
  draw,
  endOfFrame
};
constexpr int phaseCount = 10;

// Thrown at the wait that a cancelled routine stands at; ends it quietly unless it is caught there.
struct Cancelled : std::exception {
  const char* what() const noexcept override { return "cancelled"; }
};

// --- something that ends, and can be awaited

class PendingState {
 public:
  virtual ~PendingState() = default;
  bool done = false;
  bool cancelled = false;  // ended by Completion::cancel
  void finish();           // wakes all who wait
  // The same, but those who wait go on with the next routines. For callers that must not be interrupted by
  // other code.
  void finishLater();

 private:
  friend class Pending;
  friend class PendingWait;
  int holders_ = 0;
  std::vector<std::pair<class Pending, uint64_t>> waiting_;
};

// A handle on something that ends. An empty one is done. Copies stand for the same end.
class Pending {
 public:
  Pending() = default;
  explicit Pending(PendingState* state) : state_(state) { hold(1); }
  Pending(const Pending& other) : state_(other.state_) { hold(1); }
  Pending(Pending&& other) noexcept : state_(std::exchange(other.state_, nullptr)) {}
  Pending& operator=(Pending other) noexcept {
    std::swap(state_, other.state_);
    return *this;
  }
  ~Pending() { hold(-1); }

  bool done() const { return state_ == nullptr || state_->done; }
  PendingState* state() const { return state_; }
  friend bool operator==(const Pending& a, const Pending& b) { return a.state_ == b.state_; }

 private:
  void hold(int change) {
    if (state_ != nullptr && (state_->holders_ += change) == 0) delete state_;
  }
  PendingState* state_ = nullptr;
};

// An end that somebody brings about once: an animation that is over, an answer that came.
class Completion : public Pending {
 public:
  Completion() : Pending(new PendingState) {}
  void complete() const { state()->finish(); }
  void cancel() const;  // throws Cancelled at those who wait
};

// Ends when all of them have ended.
Pending whenAll(std::vector<Pending> all);

// A routine that was started.
class RoutineHandle : public Pending {
 public:
  RoutineHandle() = default;
  explicit RoutineHandle(Execution* execution);
  void stop() const;    // pauses the routine at the wait where it stands
  void resume() const;  // continues a paused routine, inside the call
  void cancel() const;  // throws Cancelled at the wait it stands at
  void end() const;     // ends the routine for good
  bool running() const;
  Execution* execution() const;
};

// --- waits

// Derive for waits of your own; they live in the waiting coroutine's frame.
class Wait {
 public:
  virtual ~Wait() = default;
  virtual bool ready() { return false; }       // true: there is nothing to wait for
  virtual void arm(Execution& execution) = 0;  // makes sure that somebody wakes the execution
  // True: a stopped routine that is resumed doesn't wait again.
  virtual bool overWhenResumed() { return true; }

  bool await_ready() { return false; }
  template <class Promise>
  bool await_suspend(std::coroutine_handle<Promise> caller) {
    return suspend(*caller.promise().execution, caller);
  }
  void await_resume();

 private:
  friend class Execution;
  bool suspend(Execution& execution, std::coroutine_handle<> caller);
  Execution* execution_ = nullptr;
};

class PhaseWait final : public Wait {
 public:
  explicit PhaseWait(Phase phase) : phase_(phase) {}
  void arm(Execution& execution) override;

 private:
  Phase phase_;
};

class TimeWait final : public Wait {
 public:
  TimeWait(double seconds, bool real) : seconds_(seconds), real_(real) {}
  void arm(Execution& execution) override;

 private:
  double seconds_;
  bool real_;
};

class PendingWait final : public Wait {
 public:
  explicit PendingWait(Pending pending) : pending_(std::move(pending)) {}
  bool ready() override { return pending_.done(); }
  void arm(Execution& execution) override;
  bool overWhenResumed() override { return false; }
  void await_resume();

 private:
  Pending pending_;
};

class PollWait : public Wait {
 public:
  void arm(Execution& execution) override;
  bool overWhenResumed() override { return false; }
};

template <class Test>
class Until final : public PollWait {
 public:
  explicit Until(Test test) : test_(std::move(test)) {}
  bool ready() override { return test_(); }

 private:
  Test test_;
};

inline PhaseWait nextFrame() { return PhaseWait(Phase::routines); }
inline PhaseWait at(Phase phase) { return PhaseWait(phase); }
inline PhaseWait endOfFrame() { return PhaseWait(Phase::endOfFrame); }
inline TimeWait seconds(double scaled) { return {scaled, false}; }  // 0 still costs a frame
inline TimeWait realSeconds(double unscaled) { return {unscaled, true}; }
// Goes on in the first frame in which the test holds; at once when it holds already.
template <class Test>
Until<Test> until(Test test) {
  return Until<Test>(std::move(test));
}
inline PendingWait operator co_await(Pending pending) { return PendingWait(std::move(pending)); }

// --- the coroutine type

template <class T>
class Task;
using Routine = Task<void>;

namespace detail {

struct PromiseBase {
  Execution* execution = nullptr;
  std::coroutine_handle<> continuation;
  std::exception_ptr error;

  std::suspend_always initial_suspend() noexcept { return {}; }
  void unhandled_exception() { error = std::current_exception(); }

  struct Final {
    bool await_ready() noexcept { return false; }
    template <class Promise>
    std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> ended) noexcept {
      const auto next = ended.promise().continuation;
      return next ? next : std::noop_coroutine();
    }
    void await_resume() noexcept {}
  };
  Final final_suspend() noexcept { return {}; }
};

template <class T>
struct Promise : PromiseBase {
  std::optional<T> value;
  Task<T> get_return_object();
  void return_value(T result) { value = std::move(result); }
};
template <>
struct Promise<void> : PromiseBase {
  Task<void> get_return_object();
  void return_void() {}
};

}  // namespace detail

// Creating one runs nothing. Awaiting one runs it nested to its end and gives its result.
template <class T>
class [[nodiscard]] Task {
 public:
  using promise_type = detail::Promise<T>;
  using Handle = std::coroutine_handle<promise_type>;

  Task() = default;
  explicit Task(Handle handle) : handle_(handle) {}
  Task(Task&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
  Task& operator=(Task other) noexcept {
    std::swap(handle_, other.handle_);
    return *this;
  }
  ~Task() {
    if (handle_) handle_.destroy();
  }
  explicit operator bool() const { return static_cast<bool>(handle_); }
  Handle handle() const { return handle_; }

  struct Nested {
    Task task;
    bool await_ready() { return !task.handle_ || task.handle_.done(); }
    template <class Promise>
    std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> caller) {
      auto& promise = task.handle_.promise();
      promise.execution = caller.promise().execution;
      promise.continuation = caller;
      return task.handle_;
    }
    T await_resume() {
      if constexpr (std::is_void_v<T>) {
        if (task.handle_ && task.handle_.promise().error)
          std::rethrow_exception(task.handle_.promise().error);
      } else {
        if (task.handle_.promise().error) std::rethrow_exception(task.handle_.promise().error);
        return std::move(*task.handle_.promise().value);
      }
    }
  };
  Nested operator co_await() && { return Nested{std::move(*this)}; }

 private:
  Handle handle_;
};

template <class T>
Task<T> detail::Promise<T>::get_return_object() {
  return Task<T>(Task<T>::Handle::from_promise(*this));
}
inline Task<void> detail::Promise<void>::get_return_object() {
  return Routine(Routine::Handle::from_promise(*this));
}

// A routine object that runs, with the place it stands at.
class Execution final : public PendingState {
 public:
  Execution(Routine routine, std::string_view name);
  ~Execution() override;

  void begin();  // the first step
  void stop();
  void resume();
  void cancel();
  void end();  // ends the routine for good, wherever it stands, and frees it; those who wait for it go on
  static void endAll();
  bool running() const { return !done && !stopped_; }
  const std::string& name() const { return name_; }

  // Identifies the present wait: a wake-up with an older ticket does nothing.
  uint64_t ticket() const { return ticket_; }
  void wake(uint64_t ticket);
  Wait* waitingFor() const { return waiting_; }
  void forgetCancel() { cancelled_ = false; }

 private:
  friend class Component;
  friend class Wait;
  void step();
  void free();
  void leaveHost();

  std::coroutine_handle<> current_;
  Cause cause_ = cause();
  Wait* waiting_ = nullptr;
  uint64_t ticket_ = 0;
  bool stopped_ = false, inside_ = false, cancelled_ = false, woken_ = false, ending_ = false;
  Routine routine_;
  std::string name_;
  Ref<Component> host_;
  Execution *previous_ = nullptr, *next_ = nullptr;  // in the list of all
};

inline RoutineHandle::RoutineHandle(Execution* execution) : Pending(execution) {}
inline Execution* RoutineHandle::execution() const { return static_cast<Execution*>(state()); }

inline void Wait::await_resume() {
  execution_->waiting_ = nullptr;
  if (std::exchange(execution_->cancelled_, false)) throw Cancelled();
}

// Starts a routine that belongs to nobody: a task that is started and forgotten.
RoutineHandle startFree(Routine routine, std::string_view name = "task");

}  // namespace engine
