// An event of a model, which those who show it can make last:
//
//   struct Purse { engine::Event<int, int64_t> paid; };       // the model
//   co_await purse.paid(seat, amount);                        // goes on at once when nobody is watching
//
//   purse.paid.listen(*this, &Hud::showPaid);                 // the view: Routine, Pending or void
//   purse.paid.listen(*this, [this](int seat, int64_t) { light(seat); });
//
// Raising it without awaiting it is fine too: `purse.paid(seat, amount);`.
#pragma once

#include <type_traits>

#include "engine/component.h"
#include "engine/log.h"
#include "engine/routine.h"
#include "engine/subscription.h"

namespace engine {

namespace detail {
// What a component does when it hears something: one of its methods or any function. A routine is started on
// it.
template <class... Arguments, class Owner, class Listener>
auto heardBy(Owner& owner, Listener listener) {
  const auto call = [&] {
    if constexpr (std::is_member_function_pointer_v<Listener>)
      return std::bind_front(listener, &owner);
    else
      return std::move(listener);
  }();
  if constexpr (std::is_same_v<std::invoke_result_t<decltype(call), const Arguments&...>, Routine>)
    return [owner = &owner, call](const Arguments&... arguments) -> Pending {
      return owner->start(call(arguments...));
    };
  else
    return call;
}
}  // namespace detail

template <class... Arguments>
class Event {
 public:
  // Tells everybody who listens, in the order they came; done when all that they began has ended.
  Pending operator()(const Arguments&... arguments) const {
    if (listeners_.empty()) return {};
    Pending first;
    std::vector<Pending> more;
    listeners_.each([&](const Call& call) {
      guarded("event", [&] {
        Pending answer = call(arguments...);
        if (answer.done()) return;
        if (first.done())
          first = std::move(answer);
        else
          more.push_back(std::move(answer));
      });
    });
    if (more.empty()) return first;
    more.push_back(std::move(first));
    return whenAll(std::move(more));
  }

  // Ends with the component. A routine that the listener answers with is started on it.
  template <class Owner, class Listener>
    requires std::is_base_of_v<Component, Owner>
  void listen(Owner& owner, Listener listener) const {
    listen(detail::heardBy<Arguments...>(owner, std::move(listener))).untilDestroyed(owner);
  }

  // For listeners that are no components: listening ends with the returned handle.
  template <class Listener>
  Subscription listen(Listener listener) const {
    if constexpr (std::is_void_v<std::invoke_result_t<Listener, const Arguments&...>>)
      return listeners_.add([listener](const Arguments&... arguments) -> Pending {
        listener(arguments...);
        return {};
      });
    else
      return listeners_.add(std::move(listener));
  }

  bool watched() const { return !listeners_.empty(); }

 private:
  using Call = std::function<Pending(const Arguments&...)>;
  mutable detail::Listeners<Call> listeners_;  // who listens to a model leaves it as it is
};

}  // namespace engine
