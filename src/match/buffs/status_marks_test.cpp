/*
 * Plays scripted matches and checks on which blocks the marks of three character buffs stand, and
 * that a bankrupt player's marks go away. `marked` lists the ids of blocks whose mark has a given
 * buff type and effect name, so a mark that changes its look moves from one list to another. The
 * steps build on each other: every expectation depends on the commands played before it.
 */
#include "match/buffs/status_marks.h"

#include "match/buffs/test_buffs.h"
#include "match/pieces/buff_effect_control.h"

namespace {

using enum BUFF_TYPE::Type;
using enum Define::EFFECT_SCRIPT_TYPE::Type;
using testing::ElementsAre;

TEST_F(Buffs, MarksStandWhereAFinalBlowASleepwalkerAndABetWork) {
  begin(
      "room seats=2\nseat 1 _currentBlockId=2\nblock 1 owner=2 grade=1\nblock 2 owner=1 grade=1\nblock 8 "
      "owner=2 grade=1\n"
      "GIVE_TURN toId=1 remainedCycle=9\nADD_BUFF_TO_CHAR targetPlayerID=1 buffType=257 additionalData=1 "
      "turnCount=5 causeType=1001");
  // Seat 1 holds the buff, and the marks are on seat 2's blocks 1 and 8. Its own block 2 joins
  // them once seat 2 has taken it.
  EXPECT_THAT(marked(BFT_FINAL_BLOW), ElementsAre(1, 8));
  play("CHANGE_BLOCK_OWNER blockID=2 newOwnerID=2 grade=1 causeType=-1\nwait 4");
  EXPECT_THAT(marked(BFT_FINAL_BLOW), ElementsAre(1, 2, 8));
  play("anew");
  EXPECT_THAT(marked(BFT_FINAL_BLOW), ElementsAre(1, 2, 8));
  main().CurTurnPhase = ingame_main::TURN_PHASE::DICE_PHASE;
  play(command(EFFECT_FINAL_BLOW, "0,0"));
  // Blocks 1 and 2 now carry the second effect and block 8 neither, so the list for the first
  // effect is empty.
  EXPECT_THAT(marked(BFT_FINAL_BLOW, "eff_skill_Finalblow_2"), ElementsAre(1, 2));
  EXPECT_THAT(marked(BFT_FINAL_BLOW), ElementsAre());

  play("ADD_BUFF_TO_CHAR targetPlayerID=1 triggerPlayerID=1 buffType=286 turnCount=5 causeType=1001\n" +
       command(EFFECT_SLEEP_WALKING, "1,1"));
  EXPECT_THAT(marked(BFT_SLEEP_WALKING), ElementsAre(8));
  // The marks do not come at once: block 8 is first, and two seconds later 1 and 2 have followed.
  pass(2);
  EXPECT_THAT(marked(BFT_SLEEP_WALKING), ElementsAre(1, 2, 8));
  play("GIVE_TURN playerID=1 toId=2");
  EXPECT_THAT(marked(BFT_SLEEP_WALKING), ElementsAre());

  play("ADD_BUFF_TO_CHAR targetPlayerID=1 buffType=82 turnCount=5 causeType=1001\nanew");
  EXPECT_TRUE(stage().GetBlockEffect(8)->IsShown(0, "eff_skill_BetWinnigMove"));
  play(command(EFFECT_BET_WINNIG_MOVE, "2,0"));
  EXPECT_TRUE(stage().GetBlockEffect(2)->IsShown(0, "eff_skill_BetWinnigMove2") &&
              !stage().GetBlockEffect(8)->CurBuffEffect());
  EXPECT_TRUE(stage().GetCharEffect(2)->IsShown(1, "eff_skill_BetWinnigMove4"));
}

TEST_F(Buffs, WhoIsBankruptLeavesNothingOfTheirBuffsBehind) {
  begin(
      "room seats=3\nseat 2 _playMoney=0\nblock 1 owner=3 grade=1\nGIVE_TURN toId=2 remainedCycle=9\n"
      "ADD_BUFF_TO_CHAR targetPlayerID=2 buffType=257 turnCount=5 causeType=1001\n"
      "ADD_TAME_TO_CHAR targetPlayerID=2 triggerPlayerID=2 buffType=258 turnCount=3");
  // Without this mark standing first, the empty list after the bankruptcy would prove nothing.
  ASSERT_THAT(marked(BFT_FINAL_BLOW), ElementsAre(1));
  play("BANKRUPT playerID=2 causeType=-1 causeID=-1\nwait 1\nGIVE_TURN playerID=2 toId=3");
  EXPECT_THAT(marked(BFT_FINAL_BLOW), ElementsAre());
  EXPECT_FALSE(shown("INGAME_STATUS_ALERT_SKILL_BUFF") || shown("eff_skill_Ghost"));
}

}  // namespace
