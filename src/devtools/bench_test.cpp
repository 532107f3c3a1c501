#include "devtools/bench.h"

#include <gmock/gmock.h>

#include "devtools/dice_bench.h"
#include "devtools/inspector.h"
#include "devtools/scene_tests.h"
#include "engine/input.h"
#include "engine/random.h"
#include "engine/sprite_renderer.h"
#include "match/pieces/dice_manager.h"
#include "match/team_colors.h"
#include "start/launch.h"
#include "testing/pictures.h"

namespace {

using engine::Input;

struct Bench : testing::Test {
  Bench() {
    loadLanguage();
    engine::random::seed(3);
  }
  void pass(double seconds) {
    constexpr double frame = 0.05;
    for (; seconds > 1e-6; seconds -= frame) {
      world.frame(frame);
      Input::get().endFrame();
    }
  }
  void touch(engine::Vec2 at, engine::TouchPhase phase) {
    Input::get().touch(0, at, phase);
    pass(0.05);
  }
  engine::Vec2 rollButton() const {
    const auto button = world.find("UIRoot")->findDeep("btn_roll");
    return engine::Vec2(engine::Camera::ofLayer(button->layer())->worldToScreen(button->worldPosition()));
  }
  engine::World world;
};

TEST_F(Bench, ThrowsWhenItsButtonIsLetGoAndNotElsewhere) {
  devtools::buildBench("throw");
  pass(0.2);
  pictures::take("bench_throw_ready");
  auto& bench = *world.findComponent<devtools::TestThrowDice>();
  bench._waitTime = 2;
  EXPECT_FLOAT_EQ(bench.gauge(), 0.15f);
  touch(rollButton(), engine::TouchPhase::began);
  pass(0.8);
  EXPECT_TRUE(bench.isHeld());
  EXPECT_GT(bench.gauge(), 0.3f);
  const float before = bench.gauge();
  pass(1.4);  // up to its end, and back
  EXPECT_NE(bench.gauge(), before);
  EXPECT_LE(bench.gauge(), 0.67f);
  touch({5, 5}, engine::TouchPhase::moved);  // off the button: no throw
  EXPECT_FALSE(bench.isHeld());
  touch({5, 5}, engine::TouchPhase::ended);
  EXPECT_FALSE(bench.isThrowing());

  const auto lock = world.find("UIRoot")->findDeep("lock_roll");
  lock->setActive(true);
  bench.PressRoll();
  EXPECT_FALSE(bench.isHeld());
  lock->setActive(false);

  touch(rollButton(), engine::TouchPhase::began);
  touch(rollButton(), engine::TouchPhase::ended);
  EXPECT_TRUE(bench.isThrowing());
  EXPECT_FALSE(world.find("UIRoot")->findDeep("btn_roll")->activeInHierarchy());
  pass(1.5);
  pictures::take("bench_throw");
  pass(1);
  EXPECT_FALSE(bench.isThrowing());
  EXPECT_TRUE(world.find("UIRoot")->findDeep("btn_roll")->activeInHierarchy());
}

TEST_F(Bench, TakesAnotherMapOnlyIfThereIsOne) {
  devtools::buildBench("throw");
  const auto backgrounds = [this] {
    std::vector<uint64_t> ids;
    for (const auto& root : world.roots())
      if (root->find("background")) ids.push_back(root->id());
    return ids;
  };
  const auto first = backgrounds();
  ASSERT_EQ(first.size(), 1u);
  devtools::inspect("TestThrowDice._mapId=99999");
  pass(0.1);
  EXPECT_EQ(backgrounds(), first);
  devtools::inspect("TestThrowDice._mapId=2");
  pass(0.1);
  EXPECT_EQ(backgrounds().size(), 1u);
  EXPECT_NE(backgrounds(), first);
  devtools::inspect("TestThrowDice._diceId=3");
  touch(rollButton(), engine::TouchPhase::began);
  touch(rollButton(), engine::TouchPhase::ended);
  pass(1.5);
  pictures::take("bench_throw_other_map");
}

TEST_F(Bench, BouncesWithChangingFaces) {
  devtools::buildBench("bounce");
  std::set<int> faces;
  pass(0.1);
  const auto first = world.find("DiceList")->findDeep("dice_Tr"),
             second = world.find("DiceList")->findDeep("dice_Tr2");
  EXPECT_TRUE(first->child(0).active());
  EXPECT_FALSE(second->child(0).active());  // follows a little later
  pass(0.4);
  EXPECT_TRUE(second->child(0).active());
  pictures::take("bench_bounce");
  const auto die = first->get<devtools::DiceBounceGenerator>();
  for (int i = 0; i < 20; ++i) {
    faces.insert(die->face());
    EXPECT_TRUE(die->clipName().starts_with("dice_1_0"));
    die->setEnabled(false);
    die->setEnabled(true);
  }
  EXPECT_GE(*faces.begin(), 1);
  EXPECT_LE(*faces.rbegin(), 6);
  EXPECT_GT(faces.size(), 3u);
}

TEST_F(Bench, ShowsPiecesInEveryPlayersColour) {
  devtools::buildBench("colors");
  pass(0.1);
  pictures::take("bench_colors");
  auto& bench = *world.findComponent<devtools::CharacterTeamColorTest>();
  ASSERT_EQ(bench.test_char_list().size(), 4u);
  const auto color = [&](size_t i) {
    return bench.test_char_list()[i]->inChildren<engine::SpriteRenderer>(true)->color;
  };
  const ModifyColor usual;
  for (size_t i = 0; i < 4; ++i) EXPECT_EQ(color(i), usual._colors[i]) << i;
  devtools::inspect("CharacterTeamColorTest.isDarak=1");
  EXPECT_EQ(color(1),
            engine::Color(usual._colors[1].r / 2, usual._colors[1].g / 2, usual._colors[1].b / 2, 1));
  devtools::inspect("CharacterTeamColorTest.is_team=1");
  EXPECT_FLOAT_EQ(color(1).r, usual._colors_Team[1].r / 2);
}

}  // namespace
