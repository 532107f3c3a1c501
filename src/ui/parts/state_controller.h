// Nothing in the game uses this: take a routine (engine/routine.h).
//
// States of any enumeration, each with what happens on entering, in each frame and on leaving.
//
//   states.EnterState(EState::open, [this] { showReward(); });
//   states.InitializeState(EState::closed, false);
//   states.ChangeState(EState::open);
//
// A state for which nothing was set goes on with what the one before did in each frame.
#pragma once

#include <functional>
#include <map>
#include <optional>

#include "engine/component.h"

class StateController : public engine::Component {
 public:
  using Action = std::function<void()>;

  void EnterState(auto state, Action action) { actions_[int(state)].onEnterState = std::move(action); }
  void UpdateState(auto state, Action action) { actions_[int(state)].onUpdateState = std::move(action); }
  void ExitState(auto state, Action action) { actions_[int(state)].onExitState = std::move(action); }

  void InitializeState(auto state, bool isUpdate) { begin(int(state), isUpdate); }
  void ChangeState(auto state) { change(int(state)); }
  template <class State>
  State CurrentState() const {
    return State(current_.value());
  }
  template <class State>
  State PreState() const {  // after a change
    return State(previous_.value());
  }

  void update() override;

 private:
  struct StateAction {
    Action onEnterState, onUpdateState, onExitState;
  };
  void begin(int state, bool isUpdate);
  void change(int state);
  void enter(int state);

  std::map<int, StateAction> actions_;
  std::optional<int> current_, previous_;
  Action onUpdate_;
  bool isUpdate_ = false;
};
