#include "core/game_state.h"
#include "match/aiming/test_cards.h"
#include "match/core/story_match.h"
#include "match/pieces/dice_manager.h"
#include "match/quests/match_quests.h"
#include "widgets/panel.h"

namespace {

struct MatchQuests : ScriptedCards {
  void tell(int64_t count, int64_t winner = -1, int32_t type = 1) {
    play(text::format(
        "UPDATE_USER_INGAME_QUEST playerID=1 ingameUserQuest.mission_desc=story_quest_11 "
        "ingameUserQuest.complete_arg1=3 ingameUserQuest.cval={0} ingameUserQuest.clearPlayerId={1} "
        "ingameUserQuest.complete_type={2} ingameUserQuest.rewardMailInfo.itemType=3 "
        "ingameUserQuest.rewardMailInfo.itemValue=500",
        count, winner, type));
    pass(0.4);
  }
  std::string line() const { return textOf("btn_ingame_quest", "quest/main/txt/txt"); }
};

TEST_F(MatchQuests, OpensAtFirstStaysAsItIsLeftAndTellsWhoHasWon) {
  begin("room seats=4\nseat 2 nickName=Mira");
  EXPECT_FALSE(shown("btn_ingame_quest"));
  tell(0);
  EXPECT_EQ(line(), "Pass the start 3 times (0/3)");
  picture("quest_open");
  tap("btn_ingame_quest");
  tell(1);
  EXPECT_FALSE(shown("btn_ingame_quest", "quest"));
  play("anew");
  pass(0.5);
  tap("btn_ingame_quest");
  EXPECT_EQ(line(), "Pass the start 3 times (1/3)");

  tell(1, 2);
  tap("btn_ingame_quest");
  EXPECT_FALSE(shown("btn_ingame_quest", "quest"));
  EXPECT_EQ(textOf("btn_ingame_quest", "alert/Label"), "Mira completed the quest!");
  picture("quest_alert");
  pass(3);
  EXPECT_FALSE(shown("btn_ingame_quest", "alert"));
  EXPECT_TRUE(shown("btn_ingame_quest", "quest/fail"));
  picture("quest_lost");
}

TEST_F(MatchQuests, APanelInsideTheRingGivesWayToThrownDice) {
  begin("room seats=4");
  tell(0);
  world.findComponent<DiceManager>()->ThrowDice(player(1), stage().GetHUDIndex(1), 1, {3, 4, 0});
  pass(1.4);
  picture("quest_behind_dice");
  EXPECT_EQ(shown("btn_ingame_quest", "quest")->get<widget::Panel>()->alpha(), 0);
  pass(DiceManager::DICE_DISPLAYTIME());
  EXPECT_EQ(shown("btn_ingame_quest", "quest")->get<widget::Panel>()->alpha(), 1);
}

TEST_F(MatchQuests, OneThatIsOverWhenItIsFirstToldHasNoNotice) {
  begin("room seats=4");
  tell(3, 1);
  EXPECT_FALSE(shown("btn_ingame_quest", "alert"));
  EXPECT_TRUE(shown("btn_ingame_quest", "quest/clear"));
}

TEST_F(MatchQuests, ARoundCountsWhenThePieceComesOverTheStart) {
  begin("room seats=4");
  tell(0, -1, 158);
  tell(1, -1, 158);
  EXPECT_EQ(line(), "Pass the start 3 times (0/3)");
  main().GetBlock(BoardBlock::BT_START)->CastBlockAction(1);
  EXPECT_EQ(line(), "Pass the start 3 times (1/3)");
  tell(2, -1, 158);
  main().StopPlaying();  // the connection is lost, and the walk is not told again
  EXPECT_EQ(line(), "Pass the start 3 times (2/3)");
}

TEST_F(MatchQuests, WhoWatchesHasNone) {
  begin("room me=watcher views=0");
  tell(0);
  EXPECT_FALSE(main().notes<IngameQuest>()._userIngameQuest);
}

TEST_F(MatchQuests, TheGoalsOfAStageAreShownForAWhileUnlessTheyAreOpen) {
  begin("room seats=2");
  gameState<StoryMatch>().isPlaying = true;
  STORYMODE_INFO story;
  story.title = "story_1_1";
  story.questItemInfo = {{{1, 1}, {11, 3}, {7, 2}}};
  RefreshStoryMode(main(), &story, {}, false);
  play("anew");
  const auto goal = [this](const std::string& path) {
    return shown("btn_story_mode_quest", "quest/main/" + path);
  };
  EXPECT_TRUE(goal("txt_02/normal"));
  pass(3.2);
  EXPECT_FALSE(goal("txt_name"));

  RefreshStoryMode(main(), &story, {{1, 0}, {11, 3}, {7, 2}}, true);
  pass(0.4);
  EXPECT_TRUE(goal("txt_02/clear") && goal("txt_03/normal") && goal("black_03") && !goal("black_02"));
  EXPECT_EQ(textOf("btn_story_mode_quest", "quest/main/txt_03/txt"), "Use fewer than 2 cards (0/2)");
  picture("story_goals");
  RefreshStoryMode(main(), &story, {}, true);
  pass(3.2);  // more news while it is shown
  EXPECT_FALSE(goal("txt_name"));
  RefreshStoryMode(main(), &story, {}, true);
  send("GIVE_TURN toId=1 remainedCycle=20 diceNum=2");
  pass(3.2);
  EXPECT_TRUE(goal("txt_name")) << "the turn's banner lay over it";
  pass(1.2);
  EXPECT_FALSE(goal("txt_name"));
  tap("btn_story_mode_quest");
  RefreshStoryMode(main(), &story, {}, true);
  play("STORYMODE_QUEST");
  pass(3.2);
  EXPECT_TRUE(goal("txt_name"));
}

}  // namespace
