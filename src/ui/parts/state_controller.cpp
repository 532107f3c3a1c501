#include "ui/parts/state_controller.h"

namespace {

const engine::ComponentClass<StateController> registered{"StateController"};

// By value: an action may replace itself.
void run(StateController::Action action) {
  if (action) action();
}

}  // namespace

void StateController::begin(int state, bool isUpdate) {
  actions_.try_emplace(state);
  isUpdate_ = isUpdate;
  enter(state);
}

void StateController::change(int state) {
  if (current_.value() == state) return;
  if (actions_.contains(*current_)) run(actions_[*current_].onExitState);
  previous_ = current_;
  enter(state);
}

void StateController::enter(int state) {
  current_ = state;
  if (!actions_.contains(state)) return;
  run(actions_[state].onEnterState);
  // Its entry may have led on to another state already.
  if (current_ == state) onUpdate_ = actions_[state].onUpdateState;
}

void StateController::update() {
  if (isUpdate_) run(onUpdate_);
}
