#include "items/dice_rows/dice_holes.h"

#include "app/game_global.h"
#include "app/test_room.h"
#include "app/tournament_state.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_tournament.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "items/info/dice_info.h"
#include "items/test_sheet.h"
#include "rules/play_type_helper.h"

namespace {

struct DiceSockets : ItemSheet {
  DiceSockets() {
    dice.hole = {0, -1, -1};
    dice.dice_id = {9876, -1, -1};
  }
  ITEM_dice_hole& filled() {
    auto& strip = ITEM_dice_hole::at(place());
    strip.Initialize(&dice, &diceWithTwo());
    return strip;
  }
  // The store is new for each test, so a test may bend a sample row.
  static const ITEM_DICE& diceWithTwo() {
    auto& row = edit(*tables()._itemDiceMap.find(1));
    row.holeCount = 2;
    row.holeGrade = 6;
    row.holeAbilityType = 3;
    row.holeAbilityValue = 4;
    return row;
  }
  USER_ITEM_DICE dice = items::diceToShow(1, 5);
};

TEST_F(DiceSockets, AreSelectedAndASecondTapClearsTheFrame) {
  ITEM_dice_hole& strip = filled();
  EXPECT_EQ(strip.GetHoleState(0), HOLE_STATE::OPEN);
  EXPECT_FALSE(sees("hole_3"));
  tap("hole_2");
  EXPECT_EQ(strip.SelectedDiceHole, -1) << "it is locked";
  tap("hole_1");
  strip.SelectRightDice(&diceWithTwo());
  strip.Play_Blind(0);
  strip.OnClick_Hole(0);
  EXPECT_TRUE(sees("hole_1/select")) << "it stays while a candidate blinks";
  strip.StopAll_Blind();
  tap("hole_1");
  EXPECT_FALSE(sees("hole_1/select"));
  EXPECT_EQ(strip.SelectedDiceHole, 0);
}

TEST_F(DiceSockets, EndTheirEffectsAndTooltipsByThemselves) {
  ITEM_dice_hole& strip = filled();
  bool isOver = false;
  strip.PlayEffect("Effect/Prefab/ui_effect/dice/ImprintingEffect", 0, [&] { isOver = true; });
  strip.slot(0)->SetActive_Tooltip(true);
  pass(0.2);
  picture("sockets");
  EXPECT_TRUE(sees("tooltip_option") && !isOver);
  pass(3);
  EXPECT_TRUE(isOver);
  EXPECT_FALSE(sees("tooltip_option"));
}

TEST_F(DiceSockets, AreLockedInALeagueThatLimitsDice) {
  league().info.emplace().limitMode = LEAGUE_TOURNAMENT_LIMIT_MODE::LG_DICE;
  int32_t& playType = testRoom().playType;
  for (playType = 0; !PlayTypeHelper::IsPlayLeagueTournamentMode(playType);) ++playType;
  EXPECT_EQ(filled().GetHoleState(0), HOLE_STATE::LOCK);
}

}  // namespace
