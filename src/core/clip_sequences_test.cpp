/*
 * Runs both routines in a world whose frames are stepped by hand. The clips have length 1, and the
 * checks fall well before or after a clip's end.
 */
#include "core/clip_sequences.h"

#include <gmock/gmock.h>

#include "engine/world.h"

namespace {

using engine::Object;

struct ClipSequences : testing::Test {
  engine::World world;
  Object& top = Object::create("top");

  // The bound of 0.05 instead of 0 keeps rounding errors from adding or losing a frame: 0.4 gives
  // four.
  void pass(double seconds) {
    for (; seconds > 0.05; seconds -= 0.1) world.frame(0.1);
  }
  engine::ClipPlayer& playerWith(std::initializer_list<const char*> names) {
    auto& player = top.add<engine::ClipPlayer>();
    for (const char* name : names) player.add(engine::Clip::parse("<clip length='1'/>"), name);
    return player;
  }
};

TEST_F(ClipSequences, ClipsPlayOneAfterAnother) {
  auto& player = playerWith({"in", "out"});
  int finished = 0;
  // Without a player the callback must stay silent, so only the second routine may raise the
  // count.
  engine::startFree(util::ProgressivePlayAnimation({}, {"in"}, [&](auto&) { ++finished; }));
  engine::startFree(
      util::ProgressivePlayAnimation(player, {"in", "absent", "out"}, [&](auto&) { ++finished; }));
  pass(1.5);
  EXPECT_TRUE(player.playing("out"));
  EXPECT_EQ(finished, 0);
  pass(1);
  EXPECT_EQ(finished, 1);
}

TEST_F(ClipSequences, AnObjectIsShownWhileItsStatePlays) {
  playerWith({"idle", "flash"});
  auto& machine = top.add<engine::StateMachine>();
  machine.states = {{"idle", "", ""}, {"flash", "", ""}};
  const auto show = [&](const char* state) {
    engine::startFree(util::DelayDeactiveByAnimator(top, machine, state));
  };
  show("absent");
  EXPECT_FALSE(top.active());
  show("flash");
  pass(0.8);
  EXPECT_TRUE(top.active());
  pass(0.4);
  EXPECT_FALSE(top.active());
  show("flash");
  // Leaving the state must end the wait at the next frame, long before the clip's length is over.
  machine.play("idle");
  pass(0.1);
  EXPECT_FALSE(top.active()) << "the state was left early";
}

}  // namespace
