#include "ui/parts/state_controller.h"

namespace {

const engine::ComponentClass<StateController> registered{"StateController"};

// By value: an action may replace itself.
void run(StateController::Action action) {
  if (action) action();
}

}  // namespace

void StateController::begin(int state, bool isUpdate) {
  stateActionDic.try_emplace(state);
  isUpdate_ = isUpdate;
  enter(state);
}

void StateController::change(int state) {
  if (currentState.value() == state) return;
  if (stateActionDic.contains(*currentState)) run(stateActionDic[*currentState].onExitState);
  preState = currentState;
  enter(state);
}

void StateController::enter(int state) {
  currentState = state;
  if (!stateActionDic.contains(state)) return;
  run(stateActionDic[state].onEnterState);
  // Its entry may have led on to another state already.
  if (currentState == state) onCurrentUpdateState = stateActionDic[state].onUpdateState;
}

void StateController::update() {
  if (isUpdate_) run(onCurrentUpdateState);
}
