#include "engine/tween.h"

#include <gmock/gmock.h>

#include "engine/world.h"

namespace engine {
namespace {

struct TweenTest : testing::Test {
  World world;
  Object& object = Object::create("thing");
  // Where the object stands after each of so many frames of a tenth of a second.
  std::vector<float> track(int frames) {
    std::vector<float> all;
    for (int i = 0; i < frames; ++i) {
      world.frame(0.1);
      all.push_back(std::round(object.position().x * 100) / 100);
    }
    return all;
  }
};
using testing::ElementsAre;

TEST_F(TweenTest, MovesInCycles) {
  const auto moving = [&] { return Tween::move(object, {1, 0, 0}, 0.2f).ease(Ease::linear); };
  const std::tuple<Cycle, std::vector<float>> cases[] = {
      {Cycle::restart, {0.5f, 0, 0.5f, 1, 1}},
      {Cycle::backAndForth, {0.5f, 1, 0.5f, 0, 0}},
      {Cycle::incremental, {0.5f, 1, 1.5f, 2, 2}},
  };
  for (const auto& [cycle, places] : cases) {
    object.setPosition({});
    const RoutineHandle handle = moving().cycles(2, cycle).start();
    EXPECT_EQ(track(5), places);
    EXPECT_TRUE(handle.done());
  }
  object.setPosition({});
  moving().speedBased().start();  // a fifth of a unit each second
  EXPECT_THAT(track(2), ElementsAre(0.02f, 0.04f));
}

TEST_F(TweenTest, CanBeStoppedWhereItStands) {
  const Cancellation stop;
  Tween::move(object, {3, 0, 0}, 0.3f).ease(Ease::linear).cycles(-1).until(stop).start();
  EXPECT_THAT(track(2), ElementsAre(1, 2));
  stop.cancel();
  EXPECT_THAT(track(2), ElementsAre(2, 2));
}

TEST_F(TweenTest, EndsWithItsObjectAndCanBeAwaited) {
  bool over = false;
  startFree([](Object* object, bool* over) -> Routine {
    co_await Tween::move(*object, {1, 0, 0}, 10);
    *over = true;
  }(&object, &over));
  world.frame(0.1);
  object.destroyNow();
  world.frame(0.1);
  EXPECT_TRUE(over);
}

TEST_F(TweenTest, TurnsTheShortestWay) {
  object.setAngles({0, 0, 350});
  Tween::turn(object, {0, 0, 10}, 0.2f).ease(Ease::linear).start();
  world.frame(0.1);
  EXPECT_NEAR(std::remainder(object.angles().z, 360.f), 0, 0.01);
}

TEST_F(TweenTest, PathsJumpsAndSwingsEndWhereTheyShould) {
  Object& parent = Object::create("parent");
  parent.setPosition({10, 0, 0});
  object.setParent(&parent, false);
  Tween::path(object, {{11, 1, 0}, {12, 0, 0}}, 0.4f, Space::world).ease(Ease::linear).start();
  world.frame(0.2);
  EXPECT_NEAR(object.worldPosition().x, 11, 0.01);  // half of the way
  EXPECT_NEAR(object.worldPosition().y, 1, 0.01);
  world.frame(0.2);
  EXPECT_NEAR((object.position() - Vec3(2, 0, 0)).length(), 0, 1e-4);
  Tween::path(object, {{1.5f, 0, 0}, {0, 0, 0}}, 0.4f).ease(Ease::linear).start();
  world.frame(0.2);
  EXPECT_NEAR(object.position().x, 1, 0.01) << "at an even speed";
  world.frame(0.2);

  Tween::jump(object, {0, 0, 0}, 3, 2, 0.4f).start();
  world.frame(0.1);
  EXPECT_NEAR(object.position().y, 3, 1e-3);
  world.frame(0.1);
  EXPECT_NEAR(object.position().y, 0, 1e-3);
  world.frame(0.3);

  for (const Tween& swing : {Tween::punch(object, {1, 0, 0}, 0.5f), Tween::shake(object, {1, 1, 0}, 0.5f)}) {
    const RoutineHandle handle = swing.start();
    float farthest = 0;
    for (int i = 0; i < 12; ++i) {
      world.frame(0.03);
      farthest = std::max(farthest, object.position().length());
    }
    EXPECT_GT(farthest, 0.2f);
    EXPECT_LE(farthest, 1.5f);
    world.frame(0.3);
    EXPECT_EQ(object.position(), Vec3());
    EXPECT_TRUE(handle.done());
  }
}

}  // namespace
}  // namespace engine
