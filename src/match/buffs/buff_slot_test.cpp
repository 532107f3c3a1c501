/*
 * Sends one buff slot command for player 2 and block 4, then checks that the shown pot has the
 * colour of that player's index, that a sprite fills the variable, and that settling leaves no
 * machine behind.
 */
#include "engine/sprite_renderer.h"
#include "match/buffs/test_buffs.h"
#include "match/team_colors.h"

namespace {

TEST_F(Buffs, TheSlotMachineStopsAtItsTarget) {
  begin("room seats=2\nblock 6 type=39");
  send(
      "ON_BUFF_SLOT _buffSlotDataId=1 _playerList=2,-1,-1,-1 "
      "_blockList=4,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1");
  pass(2);
  picture("buff_slot");
  const auto pot = shown("eff_buff_slot", "character/pot_last/pot_line_color");
  ASSERT_TRUE(pot);
  EXPECT_EQ(pot->get<engine::SpriteRenderer>()->color,
            pot->get<ModifyColor>()->color(stage().GetColorIndex(2)));
  EXPECT_TRUE(shown("variable_01")->get<engine::SpriteRenderer>()->sprite());
  settle();
  EXPECT_FALSE(shown("eff_buff_slot"));
}

}  // namespace
