#include "app/scene_flow.h"

#include "app/game_global.h"
#include "core/game_state.h"
#include "match/core/story_match.h"
#include "testing/playing.h"
#include "ui/popup_types.h"

namespace {

struct ChangesOfScene : Playing {};

TEST_F(ChangesOfScene, OfTwoChangesThatWaitForAPopupTheLaterOneHolds) {
  open(PopupType::OPTION);
  global().ChangeScene(SCENE_GOODS_old), global().ChangeScene(SCENE_CHANNEL);
  back(), pass(1);
  EXPECT_EQ(scene(), SCENE_CHANNEL);
  EXPECT_TRUE(canTap("btn_03"));
  back(), pass(1);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  EXPECT_NE(global().GetPrevScene(), SCENE_LOBBY);
}

TEST_F(ChangesOfScene, AStoryThatEndsBeforeTheLoginHasTellsThePlayer) {
  gameState<StoryMatch>().isPlaying = true;
  global().currentScene = SCENE_RUN;
  global()._lobbyPacketReceiveFinished = false;
  global().ChangeScene(SCENE_LOBBY);
  waitFor("The match could not be opened.");
  EXPECT_TRUE(canTap("btn_ok"));
  tap("btn_ok"), pass(3);
}

}  // namespace
