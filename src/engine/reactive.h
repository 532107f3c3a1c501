// Values and messages that others follow.
//
//   Property<int> power{3};
//   power.listen(*this, [this](int now) { label->setText(now); });       // now, and whenever it changes
//   power.stream().where([](int p) { return p == 0; }).first().listen(*this, &Hud::showEmpty);
//   whenChanged([player] { return player->money(); }).listen(*this, &Hud::showMoney);   // looks each frame
//
// Events of their own are Event (event.h), messages typed by class go through a Broker (broker.h).
#pragma once

#include <concepts>
#include <optional>

#include "engine/event.h"

namespace engine {

namespace detail {
template <class T>
bool same(const T& a, const T& b) {
  if constexpr (std::equality_comparable<T>)
    return a == b;
  else
    return false;
}
}  // namespace detail

// A chain of steps that values pass through. Nothing runs until somebody listens.
template <class T>
class Stream {
 public:
  using Listener = std::function<void(const T&)>;
  using Source = std::function<Subscription(Listener)>;
  explicit Stream(Source source) : source_(std::move(source)) {}

  Subscription listen(Listener listener) const { return source_(std::move(listener)); }
  template <class Owner, class Call>
  void listen(Owner& owner, Call listener) const {
    listen(Listener(detail::heardBy<T>(owner, std::move(listener)))).untilDestroyed(owner);
  }

  template <class Test>
  Stream where(Test test) const {
    return through<T>([test](const T& value, const Listener& next) {
      if (test(value)) next(value);
    });
  }
  template <class Change>
  auto map(Change change) const {
    using To = std::decay_t<std::invoke_result_t<Change, const T&>>;
    return through<To>(
        [change](const T& value, const typename Stream<To>::Listener& next) { next(change(value)); });
  }
  Stream first() const {
    return through<T>([over = false](const T& value, const Listener& next) mutable {
      if (!std::exchange(over, true)) next(value);
    });
  }
  Stream changes() const {
    return through<T>([last = std::optional<T>()](const T& value, const Listener& next) mutable {
      if (last && detail::same(*last, value)) return;
      last = value;
      next(value);
    });
  }

 private:
  // Each listener gets a copy of the step, with a memory of its own.
  template <class To, class Step>
  Stream<To> through(Step step) const {
    return Stream<To>([source = source_, step](typename Stream<To>::Listener next) {
      return source([step, next = std::move(next)](const T& value) mutable { step(value, next); });
    });
  }

  Source source_;
};

// A value that others can follow but not set. Copies follow the same value.
template <class T>
class Observed {
 public:
  const T& get() const { return state_->value; }
  operator const T&() const { return get(); }

  Subscription listen(std::function<void(const T&)> listener) const {
    // One listener hears both: the steps of a stream remember what has passed.
    const auto hear = std::make_shared<std::function<void(const T&)>>(std::move(listener));
    Subscription subscription = state_->changed.listen([hear](const T& value) { (*hear)(value); });
    (*hear)(get());
    return subscription;
  }
  template <class Owner, class Call>
  void listen(Owner& owner, Call listener) const {
    stream().listen(owner, std::move(listener));
  }
  Stream<T> stream() const {
    return Stream<T>([self = *this](typename Stream<T>::Listener listener) { return self.listen(listener); });
  }

 protected:
  struct State {
    T value;
    Event<T> changed;
  };
  explicit Observed(std::shared_ptr<State> state) : state_(std::move(state)) {}
  explicit Observed(T value) : state_(new State{std::move(value), {}}) {}
  void notify() const {
    const auto state = state_;
    const T value = state->value;  // a listener may set the next one
    state->changed(value);
  }
  void change(T value) const {
    if (detail::same(state_->value, value)) return;
    state_->value = std::move(value);
    notify();
  }

  std::shared_ptr<State> state_;
};

template <class T>
class Property : public Observed<T> {
 public:
  explicit Property(T value = {}) : Observed<T>(std::move(value)) {}
  Property(Property&&) = default;
  Property(const Property& other) : Property(other.get()) {}  // the copy has no listeners yet
  Property& operator=(const Property& other) { return *this = other.get(); }
  Property& operator=(T value) {
    this->change(std::move(value));
    return *this;
  }
  void set(T value) { this->change(std::move(value)); }
  using Observed<T>::notify;  // tells the value again, changed or not
};

Stream<uint64_t> everyFrame();  // the frame's number

// The value that `get` gives, now and in each frame in which it is another one.
template <class Get>
auto whenChanged(Get get) {
  return everyFrame().map([get](uint64_t) { return get(); }).changes();
}

// Tells when what `get` gives has become another value than it was when the listening began. A screen names what it is
// drawn from this way, and draws itself anew when a record comes, changes or ends:
//
//   listen(engine::changesOf([] { return allMall().products; }), &Shop::refresh);
template <std::regular_invocable Get>
class ChangesOf {
 public:
  static_assert(std::equality_comparable<std::invoke_result_t<Get>>, "records compare by data::contentOf");
  explicit ChangesOf(Get get) : get_(std::move(get)) {}

  Subscription listen(std::function<void()> tell) const {
    constexpr uint64_t framesBetween = 8;  // records may be long, and change seldom
    return everyFrame().listen([get = get_, tell = std::move(tell), last = get_()](uint64_t frame) mutable {
      if (frame % framesBetween != 0) return;
      auto now = get();
      if (now == last) return;
      last = std::move(now);
      tell();
    });
  }
  template <class Owner, class Listener>
  void listen(Owner& owner, Listener listener) const {
    listen(std::function<void()>(detail::heardBy<>(owner, std::move(listener)))).untilDestroyed(owner);
  }

 private:
  Get get_;
};
template <class Get>
ChangesOf<Get> changesOf(Get get) {
  return ChangesOf<Get>(std::move(get));
}

}  // namespace engine
