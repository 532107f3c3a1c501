// What the game sounds like at its own speed: it takes minutes, and runs with tools/listen only.
#include "testing/listening.h"

#include "app/game_global.h"
#include "core/saved.h"
#include "data/records/define_types.h"
#include "match/core/ingame_main.h"
#include "match/entry/match_making.h"
#include "testing/playing.h"

namespace {

struct Listening : Playing {
  Listening() { startsByItself = std::getenv("PAVLEK_SOUND") != nullptr; }
  void SetUp() override {
    if (!startsByItself) GTEST_SKIP() << "only with tools/listen";
    Playing::SetUp();
  }

  void TearDown() override {
    if (startsByItself) {
      const listening::Loudness heard = listening::soFar();
      EXPECT_EQ(heard.atLimit, 0u);
      EXPECT_GT(heard.onPhone, -28);
    }
    Playing::TearDown();
  }

  void playToTheEnd(int32_t playType, int32_t map) {
    constexpr double longest = 1500, result = 25;
    NetworkProcess::Send_CG_SINGLE_MATCH(playType, 1, -1, map);
    const auto main = [this] { return world().findComponent<ingame_main>(); };
    waitUntil([&] { return main() && main()->isRunning(); }, 60);
    main()->OnAutoPlay(true);
    waitUntil([&] { return !main() || main()->_isGameEnd; }, longest);
    pass(result);
  }
};

TEST_F(Listening, AMatchOfTwo) { playToTheEnd(Define::PLAY_TYPE::PLAY_TYPE_AI_2, 1); }
TEST_F(Listening, AMatchOfFour) { playToTheEnd(Define::PLAY_TYPE::PLAY_TYPE_AI_4, 1); }
TEST_F(Listening, AMatchWithATheme) { playToTheEnd(Define::PLAY_TYPE::PLAY_TYPE_AI_2, 126); }

TEST_F(Listening, TheLobbyAndTheShop) {
  Saved<std::string>("Shop").set("seen");  // The guide counts as seen.
  pass(25);
  go(SCENE_CHARACTER);
  pass(5);
  go(SCENE_SHOP);
  pass(5);
  tap({"btn_purchase", "75"});
  pass(1);
  tap("btn_ok");
  pass(3);
  tap("OK");
  pass(2);
  go(SCENE_LOBBY);
  pass(10);
}

}  // namespace
