/*
 * Puts five copies of one character and a stack of a craft item into the inventory and compares
 * the three builders on them. The copies differ in one point each, such as being equipped, locked
 * or of a higher grade, so the size of a list tells which rule let a copy in or kept it out.
 */
#include "items/owned/material_lists.h"

#include "app/game_global.h"
#include "data/records/define.h"
#include "items/owned/inventory.h"
#include "testing/playing.h"

using enum Define::ITEM_TYPE::Type;

namespace {

struct MaterialLists : Playing {
  static std::vector<USE_MAKE_ITEM_PARTS> listed(auto list, int32_t type, int32_t id, int32_t grade,
                                                 int32_t level) {
    std::vector<USE_MAKE_ITEM_PARTS> items;
    list(type, id, grade, level, items);
    return items;
  }
};

TEST_F(MaterialLists, EachTakesInMoreThanTheOneBefore) {
  // Items that the fixture brought would be counted too, so both lists are emptied first.
  Inventory& owned = inventory();
  while (!owned._characterList.empty()) owned.RemoveCharacter(owned._characterList.begin()->first);
  while (!owned._otherItemList.empty()) owned.RemoveOtherItem(owned._otherItemList.begin()->first);
  global().ownRecords().EquipInfo.character.seq = 1;
  owned.AddCharacter({.seq = 1, .iteminfo_char_ID = 1, .grade = 2}, false);
  owned.AddCharacter({.seq = 2, .iteminfo_char_ID = 1, .grade = 2, .locked = true}, false);
  owned.AddCharacter({.seq = 3, .iteminfo_char_ID = 1, .grade = 2}, false);
  owned.AddCharacter({.seq = 4, .iteminfo_char_ID = 1, .grade = 3}, false);
  owned.AddCharacter({.seq = 5, .iteminfo_char_ID = 1, .grade = 2, .expeditionLock = true}, false);
  owned.AddOrUpdateOtherItem({.seq = 9, .itemtype = ITEM_TYPE_CRAFT, .iteminfo_ID = 1, .value = 30});

  using namespace materials;
  // Only copy 3 is left: 1 is equipped, 2 locked, 4 of another grade and 5 held by an expedition.
  EXPECT_EQ(listed(GetCurrentItemList, ITEM_TYPE_CHARACTER, 1, 2, 1).size(), 1u);
  // Copies 1, 2, 3 and 5 have the exact grade; the next list adds copy 4 with its grade 3.
  EXPECT_EQ(listed(GetCurrentItemListIncludeEquip, ITEM_TYPE_CHARACTER, 1, 2, 1).size(), 4u);
  EXPECT_EQ(listed(GetCurrentCollectItemList, ITEM_TYPE_CHARACTER, 1, 2, 1).size(), 5u);
  EXPECT_TRUE(listed(GetCurrentItemList, -1, 1, 2, 1).empty());

  List twice;
  GetCurrentItemList(ITEM_TYPE_CRAFT, 1, 0, 0, twice);
  GetCurrentItemList(ITEM_TYPE_CRAFT, 1, 0, 0, twice);
  ASSERT_EQ(twice.size(), 1u);
  // The first call lists the stack of 30, and the second adds one to that entry.
  EXPECT_EQ(twice[0].itemValue, 31);
}

}  // namespace
