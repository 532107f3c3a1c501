/*
 * Plays scripted matches and checks which alerts and numbers stand over the blocks afterwards.
 * Buffs arrive either straight through AddBuff or as script lines, and both ways end in the
 * listeners of the block's alert component. The script lines are followed by a wait before the
 * alerts are looked up.
 */
#include "match/board/block_buff_alert.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "match/pieces/alert_control.h"
#include "match/script/test_script.h"

namespace {

using BlockBuffAlerts = ScriptedMatch;
using enum BUFF_TYPE::Type;

TEST_F(BlockBuffAlerts, EachKindOfCounterShowsTheTurnsThatAreLeft) {
  begin("room seats=4");
  const int32_t kinds[] = {BFT_INCREASE_BLOCK_TOLL,
                           BFT_INCRESE_TOLL_BY_LOSE_MINIBATTLE,
                           BFT_LIMIT_ACQUISITION_BLOCK,
                           BFT_RECONSTRUCTION,
                           BFT_RESERVED_GET,
                           BFT_RESERVED_DESTORY,
                           BFT_MOVE_RANDOM_AT_ARRIVE,
                           BFT_OWNER_CHANGE,
                           BFT_GROWTH_PANDA,
                           BFT_WALL,
                           BFT_RESERVED_GET_2,
                           BFT_CHARM_WALL,
                           BFT_PASS_BLOCK_CURSE_CHARM,
                           BFT_MINI_BLACK_HOLE,
                           BFT_PASS_BLOCK_STEAL_BLOCK,
                           BFT_PAPER_BLACK_HOLE_OTHER,
                           BFT_DEFENSE_STEAL_ON_CITY,
                           BFT_DEVIL_DOLL,
                           BFT_GROWTH_PANDA_UPDATE,
                           BFT_SPELL_POWER,
                           BFT_SPY_INFILTRATION,
                           BFT_STATUE_OF_MERMAID,
                           BFT_MAGIC_CAP,
                           BFT_MAGIC_DOOR,
                           BFT_RADIO_TRANSCEIVER,
                           BFT_STEAL_CITY,
                           BFT_SECRET_BOMB,
                           BFT_MECHANIC_PANDA};
  for (int32_t i = 0; const int32_t type : kinds) {
    // There are 28 kinds for 24 blocks, so the last four come to blocks 0 to 3 again. That is why
    // the list is cleared before each buff is added.
    const int32_t id = i % 24;
    BUFF_INFO buff;
    buff.buffType = type;
    // Without the exception the bomb, at i = 26, would belong to player 3 and might show nothing.
    buff.triggerPlayerId = type == BFT_SECRET_BOMB ? 1 : 1 + i % 4;
    // Raised before use, the count runs from 1 to 28. It is never 0, which would show no alert,
    // and a number left over from an earlier round would not match.
    buff.remainTurnCount = ++i;
    blockBuff_control& buffs = block(id).GetBuffControl();
    buffs._attachedBuffInfoList.clear();
    buffs.AddBuff(buff);
    const auto alert = stage().GetBlockAlert(id)->CurAlert();
    ASSERT_TRUE(alert && alert->active()) << type;
    EXPECT_EQ(alert->findDeep("text_num")->get<widget::Label>()->text(), std::to_string(i)) << type;
  }
  BUFF_INFO bomb;
  bomb.buffType = BFT_SECRET_BOMB;
  bomb.triggerPlayerId = 2;
  bomb.remainTurnCount = 3;
  block(5).GetBuffControl()._attachedBuffInfoList.clear();
  // Emptying the list does not take down the alert of the sixth kind, which still stands here, and
  // a secret bomb leaves alone what it finds.
  stage().GetBlockAlert(5)->OffCurrentAlert(0, true);
  block(5).GetBuffControl().AddBuff(bomb);
  EXPECT_FALSE(stage().GetBlockAlert(5)->CurAlert()) << "an opponent's bomb is secret";

  play("ADD_BUFF_TO_BLOCK blockID=8 buffType=551 triggerPlayerID=2 turnCount=2 causeType=-1\nwait 1");
  EXPECT_TRUE(shown("INGAME_ALERT_TURNCOUNT_BUBBLE", "turns/text_num"));
  picture("turn_counters");

  // Block 9 still has its BFT_WALL of player 2 from the loop. With -1 turns the alert has to stay
  // while its number goes.
  play("MODIFY_BUFF_FROM_BLOCK blockID=9 buffType=23 triggerPlayerID=2 turnCount=-1 causeType=-1\nwait 1");
  EXPECT_TRUE(shown("INGAME_ALERT_SKILL_TURNCOUNT_WALL_BLOCK"));
  EXPECT_FALSE(shown("INGAME_ALERT_SKILL_TURNCOUNT_WALL_BLOCK", "turns")) << "it has no end any more";
}

TEST_F(BlockBuffAlerts, ACounterGoesWithItsBuffAlsoWhenOnlyOneIsLeftThatHasNone) {
  // The second buff has no alert. Once the first is removed the list is not empty, yet the counter
  // must go.
  begin(
      "block 8 owner=1 grade=2\n"
      "ADD_BUFF_TO_BLOCK blockID=8 buffType=4 buffValue=100 triggerPlayerID=2 turnCount=2 causeType=-1\n"
      "ADD_BUFF_TO_BLOCK blockID=8 buffType=584 buffValue=1 triggerPlayerID=2 turnCount=1 causeType=-1\n"
      "wait 1");
  EXPECT_TRUE(shown("INGAME_ALERT_SKILL_TURNCOUNT_TOLL_INCREASE"));
  play("REMOVE_BUFF_FROM_BLOCK blockID=8 buffType=4\nwait 1");
  EXPECT_FALSE(shown("INGAME_ALERT_SKILL_TURNCOUNT_TOLL_INCREASE"));
}

TEST_F(BlockBuffAlerts, StatuesTellTheirDiceForAMomentAndTheirTurnsUntilTheyGo) {
  // Half a second falls within the two seconds of the dice part; the pass of 2 below goes beyond
  // them.
  begin(
      "ADD_BUFF_TO_BLOCK blockID=8 buffType=590 triggerPlayerID=2 turnCount=1 additionalData=7 "
      "causeType=-1\nwait 0.5");
  const std::string alert = "INGAME_ALERT_SKILL_TURNCOUNT_STATUES";
  ASSERT_TRUE(shown(alert, "dice_num/limit_num/Label"));
  EXPECT_EQ(shown(alert, "dice_num/limit_num/Label")->get<widget::Label>()->text(), "7");
  picture("statues");
  pass(2);
  EXPECT_FALSE(shown(alert, "dice_num/limit_num"));
  ASSERT_TRUE(shown(alert, "text_num"));
  EXPECT_EQ(shown(alert, "text_num")->get<widget::Label>()->text(), "1");
  // This uses up the only turn of the statue.
  play("GIVE_TURN playerID=1 toId=2\nwait 0.5");
  EXPECT_FALSE(shown(alert));
}

}  // namespace
