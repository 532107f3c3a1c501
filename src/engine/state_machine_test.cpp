/*
 * Runs a machine of three states through a world whose frames are advanced by hand. It covers the
 * first state, the passage to the next one, an unknown name and a start in the middle of a clip.
 */
#include "engine/state_machine.h"

#include <gmock/gmock.h>

#include "engine/world.h"

namespace engine {
namespace {

TEST(StateMachine, PlaysAStateAndThenTheOneThatFollows) {
  World world;
  Object& object = Object::create("beach");
  // Inactive while it is put together: `enabled` picks the first state and would find none before
  // the list is filled.
  object.setActive(false);
  ClipPlayer& player = object.add<ClipPlayer>();
  player.add(Clip::parse("<clip name='melted' wrap='loop'><move at.x='linear 0:0 1:1'/></clip>"));
  player.add(Clip::parse("<clip name='freeze'><move at.x='linear 0:10 1:20'/></clip>"));
  StateMachine& machine = object.add<StateMachine>();
  machine.states = {{"idle", "melted", ""}, {"freeze", "", "frozen"}, {"frozen", "", ""}};
  object.setActive(true);
  EXPECT_EQ(machine.current(), "idle");
  world.frame(1.5);
  EXPECT_FLOAT_EQ(machine.normalizedTime(), 1.5f);

  EXPECT_TRUE(machine.play("freeze"));
  // Without a frame in between, only this brings the object to the clip's first position.
  machine.refresh();
  EXPECT_EQ(object.position().x, 10);
  world.frame(0.5);
  EXPECT_FLOAT_EQ(object.position().x, 15);
  EXPECT_LT(machine.normalizedTime(), 1);
  // Together 1.1 seconds of a clip that lasts 1, so the following state takes over; it has no clip
  // at all.
  world.frame(0.6);
  world.frame(0.1);
  EXPECT_EQ(machine.current(), "frozen");

  EXPECT_FALSE(machine.play("unknown"));
  EXPECT_TRUE(machine.play("freeze", 0.5f));
  EXPECT_FLOAT_EQ(machine.normalizedTime(), 0.5f);
  machine.refresh();
  EXPECT_FLOAT_EQ(object.position().x, 15);
}

}  // namespace
}  // namespace engine
