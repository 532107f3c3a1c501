// What features add to a match without a member in its controller: state, and named moments.
//
//   struct MatchPots { int64_t ChargedTax = 0; };
//   main.state<MatchPots>().ChargedTax = 0;           // made at first use, gone with the match; handlers write it
//
//   struct MatchHolds { bool isMapPanelOpen = false; };
//   main.notes<MatchHolds>().isMapPanelOpen = true;   // what views tell each other, beside the match's state
//
//   struct PiecePut { int64_t playerID; int32_t blockID; };
//   co_await main.moment(PiecePut{p.playerID, p.blockID});  // a handler; goes on at once when nobody shows it
//   main.at<PiecePut>(*this, &Placement::place);            // a view: Routine (PiecePut), Pending or void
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
