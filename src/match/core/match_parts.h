// What features add to a match without a member in its controller: state, and named moments.
//
//   struct MoneyBox { int64_t amount = 0; };
//   main.state<MoneyBox>().amount += tax;             // made at first use, gone with the match; handlers write it
//
//   struct OpenDrawer { engine::Ref<engine::Object> shown; };
//   main.notes<OpenDrawer>().shown = drawer;          // what views tell each other, beside the match's state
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
  State& state() {
    return part<State>();
  }
  template <class State>
  const State& state() const {
    return part<State>();
  }
  template <class Notes>
  Notes& notes() const {
    return part<Notes>();
  }

  template <class Moment>
  engine::Pending moment(const Moment& what) const {
    return part<engine::Event<Moment>>()(what);
  }
  template <class Moment, class Owner, class Listener>
  void at(Owner& owner, Listener listener) const {
    part<engine::Event<Moment>>().listen(owner, std::move(listener));
  }

 private:
  template <class Part>
  Part& part() const {
    std::shared_ptr<void>& made = parts_[typeid(Part)];
    if (!made) made = std::shared_ptr<void>(new Part(), [](void* own) { delete static_cast<Part*>(own); });
    return *static_cast<Part*>(made.get());
  }

  mutable std::map<std::type_index, std::shared_ptr<void>> parts_;
};
