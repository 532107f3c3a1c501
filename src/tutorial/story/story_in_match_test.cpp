#include "core/game_state.h"
#include "match/core/story_match.h"
#include "match/script/test_script.h"
#include "net/messages/packet_ids.h"
#include "tutorial/story/storymode_manager.h"

namespace {

using testing::Contains;
using testing::HasSubstr;

struct StoryStage : ScriptedMatch {
  static constexpr int32_t speaker = 5;  // who holds the turn up with a line, 20 rounds before the end
  StoryStage() {
    engine::settings::setInt("STORY_MATCH_MAIN_PHASE", 2);
    engine::settings::setInt("STORY_MATCH_SUB_PHASE", 1);
    begin();
    StorymodeManager::Instance().resume();
    StoryMatch& story = gameState<StoryMatch>();
    story.isPlaying = true;
    story._mapAiUserSeq[2] = speaker;
  }
};

TEST_F(StoryStage, ALineThatTheLostConnectionEndsKeepsNoTurnWaiting) {
  send("GIVE_TURN toId=2 remainedCycle=20 diceNum=2");
  pass(0.5);
  EXPECT_THAT(requests(), Contains(HasSubstr("STORYMODE_PAUSE_ON")));
  play("snapshot");
  EXPECT_THAT(requests(), Contains(HasSubstr("STORYMODE_PAUSE_OFF")));
}

TEST_F(StoryStage, ALineThatLeavingEndsKeepsNoTurnWaitingWhenTheServersRefuse) {
  send("GIVE_TURN toId=2 remainedCycle=20 diceNum=2");
  pass(0.5);
  main().GiveUp(false);
  send("ERROR errorCode=" + std::to_string(PACKET_ERROR_CODE::ERROR_EXIT_PLAY));
  pass(10);
  EXPECT_THAT(requests(), Contains(HasSubstr("STORYMODE_PAUSE_OFF")));
}

}  // namespace
