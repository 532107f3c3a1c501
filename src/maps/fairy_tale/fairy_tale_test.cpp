/*
 * Plays server messages into a scripted match and checks the fairy's model, or what the player
 * sees of it. The tests without views look at the road, at bad ids and at other maps. The rest run
 * the screen as well, where the order of messages and the time that passes decide what is shown.
 */
#include "maps/fairy_tale/fairy_tale_model.h"
#include "match/script/test_script.h"
#include "text/string_manager.h"
#include "ui/parts/animation_parts.h"
#include "widgets/panel.h"

namespace {

struct FairyTale : ScriptedMatch {
  const FairyTaleModel& model() const { return FairyTaleModel::of(main()); }
};

TEST_F(FairyTale, TheRoadIsALoopThatNoMessageLeadsOff) {
  begin("room mapID=141 views=0");
  play("MOVE_TELEPORT_FAIRY_TALE blockId=5\nMOVE_FORWARD_FAIRY_TALE step=3");
  // The road has the ids 0 to 6, so three steps from 5 pass 6 and 0 and end on 1.
  EXPECT_EQ(model().currentBlockId, 1);
  play("MOVE_TELEPORT_FAIRY_TALE blockId=7\nMOVE_FORWARD_FAIRY_TALE step=-1\nACTIVE_FAIRY_TALE_BLOCK id=9");
  // Block 7 and the step of -1 each throw, while the unknown id 9 is dropped in silence. Neither
  // error has moved her.
  EXPECT_EQ(errors().size(), 2u);
  EXPECT_EQ(model().currentBlockId, 1);
}

TEST_F(FairyTale, ItsMessagesDoNothingOnAnotherMap) {
  begin("room views=0");
  play("MOVE_FORWARD_FAIRY_TALE step=3\nMOVE_TELEPORT_FAIRY_TALE blockId=2\nFAIRY_TALE_CONTINUE_INFO");
  EXPECT_TRUE(model().blocks.empty());
}

TEST_F(FairyTale, LevelsPassOverTheStartAndStopAtAnUnknownBlock) {
  begin("room mapID=141 views=0");
  play(
      "LEVEL_UP_FAIRY_TALE_BLOCKS blocks[0].id=0 blocks[0].level=3 blocks[1].id=3 blocks[1].level=2 "
      "blocks[2].id=99 blocks[2].level=2 blocks[3].id=4 blocks[3].level=2");
  // Id 0 is skipped and id 3 is raised. Id 99 ends the message, so block 4 is never reached and
  // keeps Level 1.
  EXPECT_EQ(model().blocks[0].Level, 1);
  EXPECT_EQ(model().blocks[3].Level, 2);
  EXPECT_EQ(model().blocks[4].Level, 1);
}

TEST_F(FairyTale, TheGoalOfASecondWalkStaysMarked) {
  begin("room mapID=141");
  send("MOVE_FORWARD_FAIRY_TALE step=1\nMOVE_FORWARD_FAIRY_TALE step=8");
  // One step leads from 0 to 1, and eight more on the loop of seven lead to 2. The model gets
  // there before the walk has been shown, hence the extra time before the mark is looked for.
  ASSERT_TRUE(passUntil([this] { return model().currentBlockId == 2; }));
  pass(1.2);
  EXPECT_TRUE(shown("INGAME_CURSOR_ARRIVAL_FAIRYTALE"));
  settle();
}

TEST_F(FairyTale, HerNextStepsAreShownUntilTheThrow) {
  begin("room mapID=141");
  play(
      "GIVE_TURN toId=1 remainedCycle=5 diceNum=1 isFairyTurn=true\nPAUSE_TURN playerID=1 bIs=false\n"
      "wait 1");
  EXPECT_TRUE(shown("INGAME_ALERT_MOVABLE_DICE_NUM"));
  play("THROW_DICE playerID=1 dice1=3 throwDiceId=1\nPAUSE_TURN playerID=1 bIs=false\nwait 0.5");
  EXPECT_FALSE(shown("INGAME_ALERT_MOVABLE_DICE_NUM") || main()._blocks.at(0)->IsDark);
}

TEST_F(FairyTale, TheAlertsComeBackAfterHerSpell) {
  begin("room mapID=141");
  const auto fader = stage()._uiRoot->allInChildren<UIFadeController>(true).at(0);
  const auto alerts = fader->object().get<widget::Panel>();
  send("SHOW_POPUP playerID=1 popupType=9 arg1=0");
  // The alerts must first be seen to fade; otherwise the last check would also pass if they had
  // never gone.
  EXPECT_TRUE(passUntil([&] { return alerts->alpha() < 0.1f; }, 10));
  settle();
  pass(0.5);
  EXPECT_FLOAT_EQ(alerts->alpha(), 1);
}

TEST_F(FairyTale, WhoComesBackKeepsTheWishesThatAreLeft) {
  StringManager::Instance().LoadData("kr", true);
  begin("room mapID=141");
  play(
      "FAIRY_TALE_CONTINUE_INFO character.currentBlockId=2 abilityData.usedAbilityIds=1,0,0 "
      "abilityData.usedGameCycle=5\nGIVE_TURN toId=1 remainedCycle=5 diceNum=2\nPAUSE_TURN playerID=1 "
      "bIs=false\nwait 1");
  tap("HUD_01", "scroll_btn_point_badge");
  // The wishes were last used at cycle 5, which is also the current one, so none is valid. At
  // cycle 4 the window opens, and only wish 1, which is spent, has a lock.
  EXPECT_FALSE(shown("INGAME_POPUP_FAIRY_TALE", "window"));
  play("GIVE_TURN toId=1 remainedCycle=4 diceNum=2\nPAUSE_TURN playerID=1 bIs=false\nwait 2");
  tap("HUD_01", "scroll_btn_point_badge");
  pass(0.5);
  picture("fairy_korean");
  EXPECT_TRUE(shown("option_1", "card/lock"));
  EXPECT_FALSE(shown("option_2", "card/lock"));
}

}  // namespace
