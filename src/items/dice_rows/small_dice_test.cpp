/*
 * Puts one cell of the dice screen through both hard-core forms, first equip and then enhance.
 */
#include "items/dice_rows/small_dice.h"

#include "core/saved.h"
#include "testing/playing.h"

namespace {

using SmallDice = Playing;

TEST_F(SmallDice, StandsForASlotOfTheHardcoreMode) {
  constexpr int32_t golden = 12;
  Saved<std::string>("DiceEquip").set("DiceEquip");  // no guide opens over the screen
  go(SCENE_DICE);
  auto& cell = *the("ITEM_DICE_SMALL").get<ITEM_dice_small>();
  int taps = 0;
  cell.InitializeHardcoreSlotEquip(2, golden, 3, [&](ITEM_dice_small&) { ++taps; });
  cell.DirectionHardcoreSlotLvUp();
  tap("ITEM_DICE_SMALL");
  EXPECT_TRUE(sees("star_info/4"));
  cell.InitializeHardcoreSlotEnhance(2, [&](ITEM_dice_small&) { taps += 10; });
  tap("ITEM_DICE_SMALL");
  EXPECT_FALSE(sees("ITEM_DICE_SMALL/on"));
  // The first tap adds 1 and the second 10. If the first callback were still called after the
  // change, this would be 12.
  EXPECT_EQ(taps, 11);
}

}  // namespace
