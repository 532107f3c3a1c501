/*
 * Checks the dice that the inventory keeps and the two that are worn. Each test fills the tables
 * it needs with a few rows, adds dice and compares what comes out. The worn dice are read through
 * worn(), which gives the live record, so what an equip call changes shows at once.
 */
#include "items/owned/dice_holdings.h"

#include "app/game_global.h"
#include "data/records/define.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_item.h"
#include "items/owned/account_updates.h"
#include "items/owned/book_rules.h"
#include "items/owned/inventory.h"
#include "items/owned/test_owned.h"

namespace {

using enum Define::ITEM_TYPE::Type;

USER_EQUIP_INFO& worn() { return global().ownRecords().EquipInfo; }

using DiceHoldingsTest = OwnedTest;

TEST_F(DiceHoldingsTest, DiceHaveGradesSocketsAndDust) {
  tables.put("Item_Dice", "itemInfoID | holeCount", {"1 | 2", "2 | 0", "3 | 0"});
  tables.put("Dice_Enchant", "itemInfoID | enchantValueMin | enchantValueMax",
             {"1 | 1 | 6", "2 | 1 | 6", "3 | 3 | 6"});
  tables.put("Dice_Enchant_Dice_Dust", "itemInfoID | itemInfoID_Dust | sell_value[1] | sell_value[5]",
             {"1 | 9 | 0 | 0", "2 | 9 | 30 | 0"});
  Inventory& owned = inventory();
  owned.AddDice({.seq = 1, .iteminfo_dice_ID = 1, .enchant_value = 4, .hole = {5, -1, 6}});
  owned.AddDice({.seq = 2, .iteminfo_dice_ID = 2});
  EXPECT_EQ(owned.GetOwnDiceCount(), 2);
  EXPECT_EQ(owned.GetTotalDiceGrade(), 6);
  EXPECT_EQ(owned.GetDiceEnchantGradeWithHole(1), 5);
  // Dice 3 has rows but was not added, so it counts as one below its first grade: 3 - 1 = 2.
  EXPECT_EQ(owned.GetDiceEnchantGrade(3), 2);

  // The dust needed for dice 2 is 30, so 29 is too little and exactly 30 is enough.
  for (const auto& [dust, isEnough] : {std::pair{29, false}, {30, true}}) {
    owned.AddOrUpdateOtherItem({.seq = 3, .itemtype = ITEM_TYPE_DICE_DUST, .iteminfo_ID = 9, .value = dust});
    EXPECT_EQ(util::IsEnchantDiceDust(*store._itemDiceMap.find(2)), isEnough);
    EXPECT_FALSE(util::IsEnchantDiceDust(*store._itemDiceMap.find(1))) << "it has no next grade";
  }
}

TEST_F(DiceHoldingsTest, ASecondDiceNeedsAGoodFirstOne) {
  for (int row = 0; row <= GLOBAL_DATA::HIDDEN_DICE_EQUIP_MAIN_DICE_GRADE; ++row)
    tables.put("globaldata", "value", {"5"});
  tables.put("Item_Dice", "itemInfoID", {"1", "2"});
  inventory().AddDice({.seq = 1, .iteminfo_dice_ID = 1, .enchant_value = 4});
  inventory().AddDice({.seq = 2, .iteminfo_dice_ID = 2, .enchant_value = 3});
  // The first dice is set before the second, whose place depends on it. An enchant value of 4 lets
  // a second one along and 3 does not; the middle case takes off what the case before has put on.
  for (const auto [first, second, taken] : {std::array{1, 2, 2}, {1, 0, 0}, {2, 1, 0}}) {
    inventory().EquipDice(first);
    inventory().EquipSecondDice(second);
    EXPECT_EQ(std::max<int64_t>(worn().secondDice.seq, 0), taken) << first << ' ' << second;
  }

  inventory().EquipDice(1);
  inventory().EquipSecondDice(2);
  NetworkProcess::UpdateEquipInfo(USER_ITEM_DICE{.seq = 2, .iteminfo_dice_ID = 2, .enchant_value = 4});
  EXPECT_EQ(worn().secondDice.enchant_value, 4) << "it grows while it is worn";
}

}  // namespace
