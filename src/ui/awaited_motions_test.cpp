/*
 * Runs the waits in a world whose frames last a tenth of a second, and counts the frames until
 * they end. Durations are compared with a tolerance of two frames. Objects are hidden, destroyed
 * or shown again midway, to check that the waits neither hang nor undo what came later.
 */
#include "ui/awaited_motions.h"

#include <gtest/gtest.h>

#include "engine/particles.h"
#include "engine/world.h"
#include "widgets/label.h"

namespace {

using engine::ClipPlayer;
using engine::Object;

struct WaitsTest : testing::Test {
  engine::World world;
  Object& object = Object::create("object");

  void pass(int frames) {
    while (frames-- > 0) world.frame(0.1);
  }
  // How many frames of a tenth of a second it takes.
  int framesOf(const engine::Pending& pending) {
    // The limit of 100 frames, or 10 seconds, keeps a wait that doesn't end from hanging the test.
    int frames = 0;
    for (; !pending.done() && frames < 100; ++frames) pass(1);
    return frames;
  }
  static engine::Ref<ClipPlayer> player(std::string_view name, float length) {
    auto& player = Object::create(name).add<ClipPlayer>();
    player.add(engine::Clip::parse("<clip name='go' length='" + std::to_string(length) + "'/>"));
    return player;
  }
};

// Counts only if the awaiting routine itself goes on, and not if the wait has taken it down too.
engine::Routine goOnAfter(engine::Routine wait, int& goneOn) {
  co_await std::move(wait);
  ++goneOn;
}

TEST_F(WaitsTest, SeveralClipsAreOverWithTheFirstOrTheLast) {
  const auto both = [] { return util::Animations{{player("a", 1), "go"}, {player("b", 3), "go"}}; };
  EXPECT_NEAR(framesOf(engine::startFree(util::WaitAnimations(both(), false))), 10, 2);
  EXPECT_NEAR(framesOf(engine::startFree(util::WaitAnimations(both(), true))), 30, 2);
  const util::Animations oneMissing{{player("a", 1), "go"}, {player("b", 3), "stay"}};
  EXPECT_EQ(framesOf(engine::startFree(util::WaitAnimations(oneMissing, true))), 0);
  // The clip that does exist must not have been started either.
  EXPECT_FALSE(oneMissing[0].first->playing());
}

TEST_F(WaitsTest, AClipPlaysBackwardsAndIsAsItWas) {
  const auto ani = player("a", 1);
  EXPECT_NEAR(framesOf(engine::startFree(util::WaitAnimationReverse(ani, "go"))), 10, 2);
  EXPECT_EQ(ani->state("go")->speed, 1);
  EXPECT_EQ(ani->state("go")->time, 0);

  const auto waiting = engine::startFree(util::WaitAnimationReverse(ani, "go"));
  pass(3);
  waiting.end();
  // The wait was ended 0.3 seconds into a clip of 1 second. Another 1.5 seconds are enough for the
  // playback to finish by itself and restore the speed.
  pass(15);
  EXPECT_EQ(ani->state("go")->speed, 1) << "also when nobody waits any more";
  framesOf(engine::startFree(util::WaitAnimationReverse(ani, "go")));
  ani->play("go");
  pass(3);
  EXPECT_GT(ani->state("go")->time, 0);
  ani->stop();

  const auto hidden = engine::startFree(util::WaitAnimationReverse(ani, "go"));
  pass(3);
  // Hidden midway, the clip has to be stopped and reset, or it would run on backwards when the
  // object is shown again.
  ani->object().setActive(false);
  pass(2);
  ani->object().setActive(true);
  pass(2);
  EXPECT_TRUE(hidden.done());
  EXPECT_FALSE(ani->playing());
  EXPECT_EQ(ani->state("go")->speed, 1);
}

TEST_F(WaitsTest, WhatIsMissingEndsTheWaitAndNotTheOneWhoWaits) {
  const engine::Ref<Object> none;
  int goneOn = 0;
  engine::startFree(goOnAfter(util::DelayDeactive(none, 1), goneOn));
  engine::startFree(goOnAfter(util::UIMoveTo(none, {1, 0}, {1, 1, 1}, 1), goneOn));
  engine::startFree(goOnAfter(util::UIMoveTo(none, 1, 0, 0, 1, 1), goneOn));
  EXPECT_EQ(goneOn, 3);
}

// Callers hide what they show anew, so that it begins from its start.
TEST_F(WaitsTest, WhatIsShownAgainStaysForItsFullTime) {
  object.add<engine::ParticleSystem>().lifetime = 1;
  // Without a duration the effect lasts as long as one particle, 1 second, so both ways below
  // follow the same schedule.
  object.get<engine::ParticleSystem>()->duration = 0;
  const std::function<engine::Pending()> ways[] = {
      [&] { return engine::startFree(util::DelayDeactive(object, 1)); },
      [&] { return util::DelayDeactiveByEffectAlive(object); }};
  for (const auto& show : ways) {
    show();
    pass(6);
    object.setActive(false);
    show();
    // 1.4 seconds after the first showing its wait is over, but the second has lasted only 0.8 and
    // must keep the object visible. Five more frames bring it to 1.3, past its end.
    pass(8);
    EXPECT_TRUE(object.active()) << &show - ways;
    pass(5);
    EXPECT_FALSE(object.active()) << &show - ways;
  }
}

TEST_F(WaitsTest, AMotionEndsWhereItsTargetHasGone) {
  Object& target = Object::create("target");
  target.setPosition({10, 0, 0});
  const auto moved = engine::startFree(util::UIMoveTo(object, target, 1));
  pass(5);
  EXPECT_NEAR(object.position().x, 5, 1.1f);
  // Place and scale change halfway, and the motion has to end at the new ones, still on time.
  target.setPosition({10, 4, 0});
  target.setScale({2, 2, 2});
  EXPECT_NEAR(framesOf(moved), 5, 2);
  EXPECT_EQ(object.position(), target.position());
  EXPECT_EQ(object.scale(), target.scale());
}

TEST_F(WaitsTest, ANumberCountsToItsEnd) {
  auto& label = object.add<widget::Label>();
  const auto counted = engine::startFree(util::ChangeNumberLabel(label, 100, 0, 1, false));
  pass(4);
  // By now 60 or 50 is shown, depending on whether the first step fell before the first frame; the
  // tolerance allows both.
  EXPECT_NEAR(std::stoi(label.text()), 50, 11);
  framesOf(counted);
  EXPECT_EQ(label.text(), "0");
  // Without any time the last number is shown at once.
  framesOf(engine::startFree(util::ChangeNumberLabel(label, 5, 7, 0, false)));
  EXPECT_EQ(label.text(), "7");
}

TEST_F(WaitsTest, AnEffectLivesAsLongAsItsLastParticle) {
  auto& sparks = Object::create("sparks", &object).add<engine::ParticleSystem>();
  sparks.startDelay = 0.5f;
  sparks.lifetime = 2;
  sparks.duration = 3;
  EXPECT_FLOAT_EQ(util::GetParticleEffectAliveTime(object), 5.5f);
  sparks.emits = false;
  EXPECT_FLOAT_EQ(util::GetParticleEffectAliveTime(object), 2.5f);

  bool told = false;
  const auto hidden = util::DelayDeactiveByEffectAlive(object, [&](Object&) { told = true; });
  EXPECT_NEAR(framesOf(hidden), 25, 2);
  EXPECT_TRUE(told);
  EXPECT_FALSE(object.active());
  const engine::Ref<Object> effect(object);
  // The object is hidden by now, and this call shows it again; otherwise the wait would end at
  // once.
  EXPECT_NEAR(framesOf(util::DelayDestroyByEffectAlive(effect)), 25, 2);
  EXPECT_FALSE(effect);
}

}  // namespace
