#include "core/ks_tween.h"

#include <gtest/gtest.h>

#include "engine/world.h"

namespace {

struct KSTweenTest : testing::Test {
  engine::World world;
  engine::Object& card = engine::Object::create("card");
  void pass(float seconds) {
    for (float t = 0; t < seconds - 0.01f; t += 0.05f) world.frame(0.05);
  }
};

TEST_F(KSTweenTest, GroupPlaysEachAfterItsDelayAndBeginsAnewEachTime) {
  card.setPosition({1, 0, 0});
  auto& rise = card.add<KSTweenMove>();
  rise.position = {1, 4, 0};
  rise.Timing = {.Duration = 0.5f, .ease = engine::Ease::linear};
  auto& grow = card.add<KSTweenFromToScale>();
  grow.fromScale = {0, 0, 0};
  grow.toScale = {2, 2, 2};
  grow.Timing = {.Dealy = 0.5f, .Duration = 0.5f};
  auto& idle = card.add<KSTweenLocalRotate>();
  idle.Active = false;
  idle.Timing.Duration = 9;
  auto& group = card.add<KSTweens>();
  group.Tweens = {rise, grow, idle};
  world.frame(0.05);

  const engine::Pending played = group.PlayTweens();
  pass(0.25f);
  EXPECT_NEAR(card.position().y, 2, 0.5f);
  EXPECT_EQ(card.scale().x, 1);
  pass(0.5f);
  EXPECT_EQ(card.position().y, 4);
  EXPECT_FALSE(played.done());
  pass(0.4f);
  EXPECT_TRUE(played.done());
  EXPECT_EQ(card.scale().x, 2);

  group.PlayTweens();
  EXPECT_EQ(card.position().y, 0);
  pass(0.25f);
  group.StopTweens();
  const float stopped = card.position().y;
  pass(1);
  EXPECT_EQ(card.position().y, stopped);
  EXPECT_EQ(card.scale().x, 1) << "stopped while it was delayed";
}

TEST_F(KSTweenTest, FindsItsTargetByName) {
  auto& flight = card.add<KSTweenTargetTransformName>();
  flight.findObjectName = "hand";
  flight.Timing.Duration = 0.2f;
  flight.Initialization();
  flight.Play();
  pass(0.1f);
  EXPECT_EQ(card.position(), engine::Vec3());
  engine::Object::create("hand").setPosition({3, 0, 0});
  flight.Play();
  pass(0.4f);
  EXPECT_EQ(card.position().x, 3);
}

TEST_F(KSTweenTest, OneWithoutAnEndRunsUntilItIsCalledOff) {
  auto& flight = card.add<KSTweenMove>();
  flight.Timing.Duration = 0.2f;
  flight.Timing.Loop = -1;
  const engine::Cancellation token;
  const engine::Pending endless = flight.Play(token);
  pass(1);
  EXPECT_FALSE(endless.done());
  token.cancel();
  pass(0.1f);
  EXPECT_TRUE(endless.done());
}

}  // namespace
