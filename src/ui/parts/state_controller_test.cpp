#include "ui/parts/state_controller.h"

#include "ui/parts/test_parts.h"

namespace {

using namespace engine;
using namespace widget;

struct States : PartsScreen {};

TEST_F(States, StatesRunTheirActions) {
  enum class State { a, b, unknown };
  auto& states = anchor.add<StateController>();
  std::string told;
  states.ExitState(State::a, [&] { told += "-a"; });
  states.EnterState(State::b, [&] { told += "+b"; });
  states.UpdateState(State::b, [&] { told += "."; });
  states.InitializeState(State::a, true);
  states.ChangeState(State::b);
  states.ChangeState(State::b);
  frame();
  states.ChangeState(State::unknown);
  frame();
  EXPECT_EQ(told, "-a+b..");
  EXPECT_EQ(states.PreState<State>(), State::b);
}

}  // namespace
