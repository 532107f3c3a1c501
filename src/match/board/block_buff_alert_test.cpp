#include "match/board/block_buff_alert.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "match/pieces/alert_control.h"
#include "match/script/test_script.h"

namespace {

using BlockBuffAlerts = ScriptedMatch;

TEST_F(BlockBuffAlerts, EveryBuffThatCountsItsTurnsHasItsCounter) {
  begin("room seats=4");
  const int32_t types[] = {4,   519, 5,   6,   10,  11,  12,  15,  21,  23,  29,  505, 506, 523,
                           550, 561, 563, 564, 566, 567, 570, 571, 576, 578, 586, 589, 594, 612};
  for (int32_t i = 0; const int32_t type : types) {
    const int32_t id = i % 24;
    BUFF_INFO buff;
    buff.buffType = type;
    buff.triggerPlayerId = type == BUFF_TYPE::BFT_SECRET_BOMB ? 1 : 1 + i % 4;
    buff.remainTurnCount = ++i;
    blockBuff_control& buffs = block(id).GetBuffControl();
    buffs._attachedBuffInfoList.clear();
    buffs.AddBuff(buff);
    const auto alert = stage().GetBlockAlert(id)->CurAlert();
    ASSERT_TRUE(alert && alert->active()) << type;
    EXPECT_EQ(alert->findDeep("text_num")->get<widget::Label>()->text(), std::to_string(i)) << type;
  }
  play("ADD_BUFF_TO_BLOCK blockID=8 buffType=551 triggerPlayerID=2 turnCount=2 causeType=-1\nwait 1");
  EXPECT_TRUE(shown("INGAME_ALERT_TURNCOUNT_BUBBLE", "turns/text_num"));
  picture("turn_counters");

  play("MODIFY_BUFF_FROM_BLOCK blockID=9 buffType=23 triggerPlayerID=2 turnCount=-1 causeType=-1\nwait 1");
  EXPECT_TRUE(shown("INGAME_ALERT_SKILL_TURNCOUNT_WALL_BLOCK"));
  EXPECT_FALSE(shown("INGAME_ALERT_SKILL_TURNCOUNT_WALL_BLOCK", "turns")) << "it has no end any more";
}

TEST_F(BlockBuffAlerts, StatuesTellTheirDiceForAMomentAndTheirTurnsUntilTheyGo) {
  begin(
      "ADD_BUFF_TO_BLOCK blockID=8 buffType=590 triggerPlayerID=2 turnCount=1 additionalData=7 "
      "causeType=-1\nwait 0.5");
  const std::string alert = "INGAME_ALERT_SKILL_TURNCOUNT_STATUES";
  ASSERT_TRUE(shown(alert, "dice_num/limit_num/Label"));
  EXPECT_EQ(shown(alert, "dice_num/limit_num/Label")->get<widget::Label>()->text(), "7");
  picture("statues");
  pass(2);
  EXPECT_FALSE(shown(alert, "dice_num/limit_num"));
  EXPECT_TRUE(shown(alert, "text_num"));
  play("GIVE_TURN playerID=1 toId=2\nwait 0.5");
  EXPECT_FALSE(shown(alert));
}

}  // namespace
