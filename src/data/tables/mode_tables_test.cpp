/*
 * Checks the hardcore equipment lists, expedition points and trial buff icons against small
 * tables. The hardcore test fills all the tables that the four builders read before it asks for
 * the finished value, then compares slot level, grade and item id entry by entry.
 */
#include "data/tables/mode_tables.h"

#include <gmock/gmock.h>

#include "data/records/define.h"
#include "data/tables/test_tables.h"
#include "testing/log_watch.h"

namespace {

using testing::ElementsAre;
using testing::Key;
using ItemType = Define::ITEM_TYPE;
using Equip = HardcoreEquip;

struct ModeTablesTest : TablesTest {};

TEST_F(ModeTablesTest, HardcoreSlotsStandForBetterItemsWithEachLevel) {
  // The last level is 2 for characters and 1 for dice. The huge level must be reported and must
  // not lengthen any list.
  tables.put("hardcore_slot_enhance", "slotItemType | slotLevel",
             {"7 | 2", "7 | 1", "8 | 1", "8 | 2147483647"});
  expectError("no slot has the level 2147483647");
  // 150 is the plus form of 100, and 101 has none, so its list is one shorter. 93 and 999 lie just
  // outside the range of ids, and 102 has too low a max_enchant.
  tables.put("Item_Character", "itemInfoID | equip_flag | max_enchant | backwardID | plus_flag",
             {"100 | 1 | 9 | 0 | 0", "150 | 1 | 9 | 100 | 1", "101 | 1 | 9 | 0 | 0", "93 | 1 | 9 | 0 | 0",
              "999 | 1 | 9 | 0 | 0", "102 | 1 | 5 | 0 | 0"});
  tables.put("Item_Dice", "itemInfoID", {"301", "500"});
  // Items 7, 6 and 5 cover one edition each. Type 91 has no edition at all and drops out.
  tables.put("Item_Goods", "itemInfoID | equipFlag | type | grade | edition",
             {"9 | 1 | 90 | 2 | -1", "8 | 1 | 90 | 2 | -1", "7 | 1 | 90 | 4 | 10", "6 | 1 | 90 | 4 | 11",
              "5 | 1 | 90 | 4 | 50999", "4 | 1 | 91 | 2 | -1"});
  // Takes 8 out, so level 0 of type 90 goes to 9 although 8 is the lesser id.
  tables.put("Change_Item_Goods", "changeItemId", {"8"});
  // Card 1 is not playable but still opens type 30 through its transform. Type 31 has no transform
  // and gets no list.
  tables.put("Item_SkillCard_1", "id | equip_flag | type | season | level | edition",
             {"1 | 0 | 30 | 4 | 7 | -1", "2 | 1 | 30 | 6 | 8 | -1", "3 | 1 | 30 | 5 | 8 | 50000",
              "4 | 1 | 31 | 5 | 8 | -1"});
  tables.put("skillcard_transform", "id", {"1", "2"});

  const auto& equips = *store.HardcoreEquipMetaData;
  const auto& characters = equips.at(ItemType::ITEM_TYPE_CHARACTER);
  EXPECT_THAT(characters, ElementsAre(Key(100), Key(101)));
  EXPECT_THAT(characters.at(100), ElementsAre(Equip{0, 5, 100}, Equip{1, 6, 100}, Equip{2, 9, 150}));
  EXPECT_EQ(characters.at(101).size(), 2u);
  EXPECT_THAT(equips.at(ItemType::ITEM_TYPE_DICE).at(301), ElementsAre(Equip{0, 2, 301}, Equip{1, 3, 301}));
  EXPECT_THAT(equips.at(ItemType::ITEM_TYPE_DICE), ElementsAre(Key(301)));
  EXPECT_THAT(equips.at(ItemType::ITEM_TYPE_GOODS), ElementsAre(Key(90)));
  EXPECT_THAT(equips.at(ItemType::ITEM_TYPE_GOODS).at(90),
              ElementsAre(Equip{0, 2, 9}, Equip{3, 5, 7}, Equip{4, 6, 6}, Equip{5, 7, 5}));
  // Level 0 is missing because the only card of level 7 is not playable.
  EXPECT_THAT(equips.at(ItemType::ITEM_TYPE_SKILLCARD).at(30), ElementsAre(Equip{1, 8, 2}, Equip{4, 11, 3}));
}

TEST_F(ModeTablesTest, ExpeditionPointsOfARank) {
  tables.put("expedition_char_point", "rank | points", {"10 | 500", "50 | 200", "10 | 600"});
  // Each case is item type, rank and expected points; type 3 has no table of points.
  for (const auto [type, rank, points] :
       {std::array{7, 1, 600}, {7, 10, 600}, {7, 11, 200}, {7, 51, 0}, {3, 1, 0}})
    EXPECT_EQ(store.GetExpeditionItemRankPoint(type, rank), points) << rank;
}

TEST_F(ModeTablesTest, TrialBuffsHaveIcons) {
  // Category 0 has no icon, and buff 3 has no row.
  tables.put("trial_buff_prob", "id | category", {"1 | 2", "2 | 0"});
  EXPECT_EQ(store.GetTrialBuffIconName(1, false), "trial_small_buff_ability_01");
  EXPECT_EQ(store.GetTrialBuffIconName(1, true), "trial_big_buff_ability_01");
  EXPECT_EQ(store.GetTrialBuffIconName(2, true), "");
  EXPECT_EQ(store.GetTrialBuffIconName(3, true), "");
}

}  // namespace
