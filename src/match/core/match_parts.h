// What features add to a match without a member in its controller: state, and named moments.
//
//   struct MoneyBox { int64_t amount = 0; };
//   main.state<MoneyBox>().amount += tax;             // made at first use, gone with the match
//
//   struct TollDue { int64_t payer, amount; };
//   co_await main.moment(TollDue{p.playerID, p.amount});  // a handler; goes on at once when nobody shows it
//   main.at<TollDue>(*this, &TollAlerts::show);           // a view: Routine (TollDue), Pending or void
#pragma once

#include <map>
#include <memory>
#include <typeindex>

#include "engine/event.h"

class MatchParts {
 public:
  template <class State>
  State& state() const {
    std::shared_ptr<void>& part = parts_[typeid(State)];
    if (!part) part = std::shared_ptr<void>(new State(), [](void* own) { delete static_cast<State*>(own); });
    return *static_cast<State*>(part.get());
  }

  template <class Moment>
  engine::Pending moment(const Moment& what) const {
    return state<engine::Event<Moment>>()(what);
  }
  template <class Moment, class Owner, class Listener>
  void at(Owner& owner, Listener listener) const {
    state<engine::Event<Moment>>().listen(owner, std::move(listener));
  }

 private:
  mutable std::map<std::type_index, std::shared_ptr<void>> parts_;
};
