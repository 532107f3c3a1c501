// What listens can stop listening: a subscription ends with its handle, with a component or by hand.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace engine {

class Component;

// Listening ends when this is destroyed, unless it was tied to a component.
class [[nodiscard]] Subscription {
 public:
  Subscription() = default;
  explicit Subscription(std::function<void()> end) : end_(std::move(end)) {}
  Subscription(Subscription&& other) noexcept : end_(std::exchange(other.end_, nullptr)) {}
  Subscription& operator=(Subscription other) noexcept {
    std::swap(end_, other.end_);
    return *this;
  }
  ~Subscription() { end(); }

  void end() {
    if (end_) std::exchange(end_, nullptr)();
  }
  void untilDestroyed(Component& component) &&;

 private:
  std::function<void()> end_;
};

// Several that end together.
class Subscriptions {
 public:
  Subscriptions& operator+=(Subscription one) {
    all_.push_back(std::move(one));
    return *this;
  }
  void end() { std::exchange(all_, {}).clear(); }

 private:
  std::vector<Subscription> all_;
};

namespace detail {

// The listeners of one source, in the order in which they came. They may come, go and destroy the source
// while they are being called.
template <class Call>
class Listeners {
 public:
  Listeners() = default;
  Listeners(Listeners&&) = default;  // only moved: listeners belong to one source
  Listeners& operator=(Listeners&&) = default;

  bool empty() const { return state_ == nullptr || state_->all.empty(); }

  Subscription add(Call call) {
    if (state_ == nullptr) state_ = std::make_shared<State>();
    auto listener = std::make_shared<Listener>(Listener{std::move(call)});
    state_->all.push_back(listener);
    return Subscription([in = std::weak_ptr(state_), which = std::weak_ptr(listener)] {
      const auto state = in.lock();
      const auto ended = which.lock();
      if (state == nullptr || ended == nullptr) return;
      ended->over = true;
      std::erase(state->all, ended);
    });
  }

  // Listeners that join or leave meanwhile are not called.
  template <class Action>
  void each(Action&& action) const {
    if (empty()) return;
    const auto round = state_->all;
    for (const auto& listener : round)
      if (!listener->over) action(listener->call);
  }

  void clear() { state_.reset(); }

 private:
  struct Listener {
    Call call;
    bool over = false;
  };
  struct State {
    std::vector<std::shared_ptr<Listener>> all;
  };
  std::shared_ptr<State> state_;  // made by the first listener
};

}  // namespace detail
}  // namespace engine
