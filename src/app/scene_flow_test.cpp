#include "app/scene_flow.h"

#include <random>

#include "app/game_global.h"
#include "core/game_state.h"
#include "core/sound_manager.h"
#include "match/core/ingame_main.h"
#include "match/core/story_match.h"
#include "match/local/dummy_server.h"
#include "match/local/local_match.h"
#include "testing/playing.h"
#include "ui/popup_types.h"
#include "ui/scene_message_ex.h"

namespace {

struct ChangesOfScene : Playing {};

TEST_F(ChangesOfScene, OfTwoChangesThatWaitForAPopupTheLaterOneHolds) {
  open(PopupType::OPTION);
  global().ChangeScene(SCENE_GOODS_old);
  global().ChangeScene(SCENE_CHANNEL);
  back();
  pass(1);
  EXPECT_EQ(scene(), SCENE_CHANNEL);
  EXPECT_TRUE(canTap("btn_03"));
  global().PrevScene();
  pass(1);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  EXPECT_NE(global().GetPrevScene(), SCENE_LOBBY);
}

TEST_F(ChangesOfScene, AStoryThatEndsBeforeTheLoginIsCompleteTellsThePlayer) {
  gameState<StoryMatch>().isPlaying = true;
  global().currentScene = SCENE_RUN;
  global()._lobbyPacketReceiveFinished = false;
  global().ChangeScene(SCENE_LOBBY);
  waitFor("@ERROR_STORY_END");
  pass(0.5);
  EXPECT_FALSE(shows("@loading"));
  EXPECT_TRUE(canTap("btn_ok"));
  tap("btn_ok");
  pass(3);
}

struct Scenes : testing::Test {
  Scenes() {
    global().ChangeScene(SCENE::SCENE_LOBBY);
    frames(10);
  }

  void frames(int count, double seconds = 1.0 / 30) {
    for (int i = 0; i < count; ++i) world.frame(seconds);
  }
  engine::Ref<ingame_main> match() const { return world.findComponent<ingame_main>(); }
  engine::Ref<dummy_server> server() const { return world.findComponent<dummy_server>(); }

  engine::World world;
};

TEST_F(Scenes, AMatchIsBegunLeftAndBegunAgain) {
  ASSERT_EQ(global().currentScene, SCENE::SCENE_LOBBY);
  beginLocalMatch();
  frames(20);
  EXPECT_EQ(global().currentScene, SCENE::SCENE_GAME);
  EXPECT_EQ(world.sceneName(), "scene_ingame");
  ASSERT_TRUE(match() && match()->_isLoadEnd);
  EXPECT_FALSE(global().IsLockPacket());

  for (int i = 0; i < 100 && !match()->IsOwnerTurn(); ++i) frames(30);
  ASSERT_TRUE(match()->IsOwnerTurn());
  EXPECT_EQ(server()->waiting(), dummy_server::Waiting::roll);
  frames(300);
  EXPECT_EQ(server()->waiting(), dummy_server::Waiting::roll);

  global().ChangeScene(SCENE::SCENE_LOBBY);
  for (int i = 0; i < 20; ++i) {  // none of them is black
    frames(1);
    EXPECT_TRUE(world.find("COMMON_LOADING") || world.sceneName() == "scene_lobby") << i;
  }
  EXPECT_EQ(global().currentScene, SCENE::SCENE_LOBBY);
  EXPECT_FALSE(match() || world.find("COMMON_LOADING"));
  EXPECT_THAT(SoundManager::GetSound(true).LastInfo().soundName, testing::HasSubstr("Lobby"));

  beginLocalMatch();
  frames(60);
  ASSERT_TRUE(match());
  EXPECT_EQ(match()->_players.size(), 2);
  EXPECT_TRUE(match()->IsOwnerTurn());
  EXPECT_EQ(match()->_players[1]->CurrentBlockId(), 0);
}

TEST_F(Scenes, ALaterChangeTakesThePlaceOfTheWayBackFromAMatch) {
  beginLocalMatch();
  frames(20);
  global()._lobbyPacketReceiveFinished = false;
  global().ChangeScene(SCENE::SCENE_LOBBY);
  frames(5);
  global().ChangeScene(SCENE::SCENE_CHANNEL);
  frames(5);
  global()._lobbyPacketReceiveFinished = true;
  frames(20);
  EXPECT_EQ(global().currentScene, SCENE::SCENE_CHANNEL);
  EXPECT_FALSE(world.find("COMMON_LOADING"));
  EXPECT_FALSE(global().IsLockPacket());
}

TEST_F(Scenes, AMatchThatBeginsIsNotMissedForAScreen) {
  beginLocalMatch();
  global().ChangeScene(SCENE::SCENE_CHANNEL);
  frames(20);
  EXPECT_EQ(global().currentScene, SCENE::SCENE_GAME);
}

TEST_F(Scenes, ChangesThatMeetEndInOneOfThem) {
  const int32_t targets[] = {SCENE::SCENE_LOBBY, SCENE::SCENE_CHANNEL, SCENE::SCENE_GUILD_CREATE,
                             SCENE::SCENE_GAME};
  for (uint32_t seed = 0; seed < 60; ++seed) {
    std::minstd_rand random(seed + 1);
    const auto below = [&](uint32_t end) { return random() / 16 % end; };
    std::string did;
    for (int step = 0; step < 6; ++step) {
      const int32_t target = targets[below(4)];
      if (target == SCENE::SCENE_GAME) nextLocalMatch().emplace();
      global()._lobbyPacketReceiveFinished = below(3) != 0;
      global().ChangeScene(target, false, below(2) == 0, below(5) == 0);
      const int passed = int(below(4));
      frames(passed);
      did += std::to_string(target) + '+' + std::to_string(passed) + ' ';
    }
    global()._lobbyPacketReceiveFinished = true;
    frames(40);
    const SceneKind scene = global().currentScene;
    const bool inMatch = scene == SCENE::SCENE_GAME;
    ASSERT_EQ(global()._nextScene, SCENE::SCENE_NONE) << did;
    ASSERT_EQ(world.sceneName(), inMatch ? "scene_ingame" : "scene_lobby") << did;
    ASSERT_FALSE(world.find("COMMON_LOADING") || global().IsLockPacket()) << did;
    if (inMatch) continue;
    ASSERT_TRUE(global().currentSceneMsg) << did;
    ASSERT_EQ(global().currentSceneMsg->type().name, SceneFlow::GetSceneMessageName(scene)) << did;
  }
}

TEST_F(Scenes, TheWayBackSkipsMatchesAndWaitingRooms) {
  for (const int32_t left : {SCENE::SCENE_TOURNAMENT_ROOM, SCENE::SCENE_GAME}) {
    global().ClearPrevScene();
    global().currentScene = left;
    global()._nextScene = SCENE::SCENE_NONE;
    global().ChangeScene(SCENE::SCENE_LOBBY);
    EXPECT_EQ(global().GetPrevScene(), left);
    global().currentScene = SCENE::SCENE_DICE;
    global().PrevScene();
    const SceneKind next = global()._nextScene;
    EXPECT_EQ(next != SCENE::SCENE_NONE ? next : global().currentScene, SCENE::SCENE_LOBBY) << left;
    EXPECT_EQ(global().GetPrevScene(), SCENE::SCENE_NONE);
  }
  EXPECT_EQ(SceneRules::of(SCENE::SCENE_MINIGAME_PENALTY).backTo(), SCENE::SCENE_MINIGAME);
}

TEST_F(Scenes, OneWithoutAControllerIsNotEntered) {
  global().currentScene = SCENE::SCENE_LOBBY;
  global()._nextScene = SCENE::SCENE_NONE;
  global().ChangeScene(SCENE::SCENE_PLAY_BOX_RESULT);
  EXPECT_EQ(global().currentScene, SCENE::SCENE_LOBBY);
  EXPECT_EQ(global()._nextScene, SCENE::SCENE_NONE);
}

}  // namespace
