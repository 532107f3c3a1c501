// Tasks with results, and how they are called off.
//
//   Task<Profile> load(int id) { ... co_return profile; }
//   Answer<Profile> profile = startFree(load(3));           // goes on by itself
//   show(co_await profile);                                 // here its errors come out
//
//   const Cancellation gone = Cancellation::of(component);  // or one of your own, or linked ones
//   gone.start(watch());                                    // the task ends quietly with it
//   if (co_await gone.cuts(seconds(3))) co_return;          // or tells that it was called off
#pragma once

#include <initializer_list>

#include "engine/log.h"
#include "engine/routine.h"
#include "engine/subscription.h"

namespace engine {

class Component;

// Logs an error of a task whose result nobody has asked for. A cancellation is no error.
void logForgotten(const std::exception_ptr& error);

// A value that somebody will bring, once: a task that was started, or the receiver of a reply.
template <class T>
class Answer : public Pending {
 public:
  Answer() : Pending(new State) {}

  void complete(T value) const {
    if (done()) return;
    own().value = std::move(value);
    own().finish();
  }
  void fail(std::exception_ptr error) const {
    if (done()) return;
    own().error = std::move(error);
    own().finish();
  }
  void cancel() const { fail(std::make_exception_ptr(Cancelled())); }

  // The result of an ended task. Throws the task's error if it has failed.
  const T& value() const {
    own().seen = true;
    if (own().error) std::rethrow_exception(own().error);
    return own().value.value();
  }

 private:
  struct State final : PendingState {
    std::optional<T> value;
    std::exception_ptr error;
    bool seen = false;
    ~State() override {
      if (error && !seen) logForgotten(error);
    }
  };
  State& own() const { return *static_cast<State*>(state()); }
};

template <class T>
class AnswerWait final : public Wait {
 public:
  explicit AnswerWait(Answer<T> answer) : answer_(std::move(answer)) {}
  bool ready() override { return answer_.done(); }
  void arm(Execution& execution) override { PendingWait(answer_).arm(execution); }
  bool overWhenResumed() override { return false; }
  T await_resume() {
    Wait::await_resume();
    return answer_.value();
  }

 private:
  Answer<T> answer_;
};
template <class T>
AnswerWait<T> operator co_await(Answer<T> answer) {
  return AnswerWait<T>(std::move(answer));
}

template <class T>
  requires(!std::is_void_v<T>)
Answer<T> startFree(Task<T> task) {
  Answer<T> answer;
  startFree([](Task<T> task, Answer<T> answer) -> Routine {
    try {
      answer.complete(co_await std::move(task));
    } catch (...) {
      answer.fail(std::current_exception());
    }
  }(std::move(task), answer));
  return answer;
}

// Calls off tasks that were started with it, and waits that were made with `cuts`. Copies stand for the same
// source.
class Cancellation {
 public:
  Cancellation();
  static Cancellation of(Component& component);  // when that is destroyed
  // Cancelled as soon as one of the sources is.
  static Cancellation any(std::initializer_list<Cancellation> sources);

  void cancel() const;
  bool cancelled() const { return state_->cancelled; }
  Subscription whenCancelled(std::function<void()> action) const;  // at once if it is

  // Runs it nested to its end and answers whether it was cut short.
  Task<bool> cuts(Routine routine) const;
  template <class Waiting>
    requires std::is_base_of_v<Wait, Waiting>
  Task<bool> cuts(Waiting wait) const {
    return cuts(only(std::move(wait)));
  }
  // Starts a task that ends when this is cancelled.
  RoutineHandle start(Routine routine) const;

 private:
  struct State {
    bool cancelled = false;
    detail::Listeners<std::function<void()>> listeners;
    Subscriptions sources;
  };
  explicit Cancellation(std::shared_ptr<State> state) : state_(std::move(state)) {}
  template <class Waiting>
  static Routine only(Waiting wait) {
    co_await wait;
  }

  std::shared_ptr<State> state_;
};

}  // namespace engine
