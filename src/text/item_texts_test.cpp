/*
 * Checks the names, counts, pictures and product names of items against a few small tables. The
 * fixture puts in the common rows and texts before each test body, and two of the tests add their
 * own. Lookups then go through strings() or StringManager, as in the program. Most cases stand in
 * arrays of item and expected text, and a loop asks several functions about each one.
 */
#include "text/item_texts.h"

#include <gtest/gtest.h>

#include "data/records/define.h"
#include "data/tables/test_tables.h"
#include "text/test_texts.h"

namespace {

using T = Define::ITEM_TYPE;

struct ItemTextsTest : testing::Test {
  TestTables tables;
  // "5★ " and "2nd " end in a space because parts are joined without one. "s1985" is left out on
  // purpose of the cases below: a key without a text comes back as itself.
  TestTexts texts{{{"fox", "Fox"},
                   {"CHAR_GRADE_3", "5★ "},
                   {"s1979", "Gold"},
                   {"s1980", "Vey"},
                   {"s1984", "Dice"},
                   {"red", "Red Dice"},
                   {"card", "Storm"},
                   {"ticket", "Pick a Card"},
                   {"Skill_Edition_2", "2nd "},
                   {"dust", "Dust"},
                   {"medal_gold", "Medal"}}};

  ItemTextsTest() {
    // Both are called "Fox", but with the same value 3 only the one with enchant_flag 1 is
    // expected to show "5★ " in lists.
    tables.put("Item_Character", "itemInfoID | nameIndex | enchant_flag", {"1 | fox | 1", "2 | fox | 0"});
    // Ticket 8 is for character 1 and takes its name in mails. Ticket 9 has character 0, so NAME
    // stays the ticket's own.
    tables.put("Item_Character_Ticket",
               "itemInfoID | nameStringIndex | mail_NameStringIndex | itemCharacterID",
               {"8 | ticket | ##NAME##COUNT | 1", "9 | ticket | ##NAME##COUNT | 0"});
    tables.put("Item_Dice", "itemInfoID | nameIndex", {"3 | red"});
    // Card -1 has a row, yet its case expects the name of the type. Edition 2 becomes "2nd ", and
    // edition -1 adds nothing.
    tables.put("Item_SkillCard_1", "id | nameStrID | mail_NameStringIndex | edition",
               {"-1 | card | card | 0", "50 | card | ##EDITION##NAME##COUNT | 2",
                "51 | card | ##EDITION##NAME | -1"});
    // The 7 is the number at the end of the next table's name, whose first row gives the 250 in
    // "Dust x250".
    tables.put("Item_Dice_Dust_Ticket", "itemInfoID | nameStringIndex | probability_value", {"5 | dust | 7"});
    tables.put("Dice_Dust_Value_Prob_7", "value", {"250", "500"});
    tables.put("medal", "itemType | itemId | itemNameIndex", {"77 | 1 | medal_gold"});
  }
};

TEST_F(ItemTextsTest, EachTypeHasItsNameAndItsWayToCount) {
  // `name` is the plain name, `inList` the mail form with its count, and `countAlone` the count
  // without a name. Type 1000 is unknown: its name is empty, but the list still shows the count.
  const struct {
    int32_t type, id;
    int64_t count;
    const char *name, *inList, *countAlone;
  } cases[] = {
      {T::ITEM_TYPE_GOLD, 0, 1500, "Gold", "Gold 1,500", "1,500"},
      {T::ITEM_TYPE_VEY, 0, 1500000, "Vey", "Vey 1M 500K", "1M 500K"},
      {T::ITEM_TYPE_CHARACTER, 1, 3, "Fox", "5★ Fox x1", "x1"},
      {T::ITEM_TYPE_CHARACTER, 2, 3, "Fox", "Fox x1", "x1"},
      {T::ITEM_TYPE_DICE, 3, 1500, "Red Dice", "Red Dice x1,500", "x1,500"},
      {T::ITEM_TYPE_DICE, 4, 0, "Dice", "Dice x0", "x0"},
      {T::ITEM_TYPE_SKILLCARD, 50, 2, "Storm", "2nd Storm x2", "x2"},
      {T::ITEM_TYPE_SKILLCARD, 51, 2, "Storm", "Storm x2", "x2"},
      {T::ITEM_TYPE_SKILLCARD, -1, 1, "s1985", "s1985 x1", "x1"},
      {T::ITEM_TYPE_CHARACTER_TICKET, 8, 1, "Pick a Card", "Fox x1", "x1"},
      {T::ITEM_TYPE_CHARACTER_TICKET, 9, 1, "Pick a Card", "Pick a Card x1", "x1"},
      {T::ITEM_TYPE_DICE_DUST_TICKET, 5, 1, "Dust", "Dust x250", "x1"},
      {T::ITEM_TYPE_MEDAL, 99, 1, "Medal", "Medal x1", "x1"},
      {T::ITEM_TYPE_MEDAL_LOWER, 1, 1, "craft434", "craft434 x1", "x1"},
      {1000, 1, 1, "", " x1", "x1"},
  };
  // The `true` is a bool and so picks the overload for mails; an int there would pick the one for
  // characters.
  for (const auto& [type, id, count, name, inList, countAlone] : cases) {
    EXPECT_EQ(strings().GetItemTypeOriginalName(type, id), name) << type << ' ' << id;
    EXPECT_EQ(strings().GetItemCountString(type, count, id, true), inList);
    EXPECT_EQ(strings().GetCountStringFromItemType(type, count), countAlone);
  }
}

TEST_F(ItemTextsTest, ItemsOfEventsAndGuilds) {
  texts.add({{"draw", "Star Draw"},
             {"TICKET", "Ticket"},
             {"badge_7", "Brave"},
             {"coin", "Guild Coin"},
             {"free", "Free Try"},
             {"tower", "Tower"},
             {"s1977", "Piece"},
             {"bricks", "Bricks"},
             {"box", "Found Things"},
             {"CAPSULE", "Capsule"},
             {"capsule_20001", "Gear Capsule"}});
  // Ticket 1 leads by gachaType 0 and gachaID 5 to row 5 of GachaMall_0, where "draw" stands for
  // "Star Draw".
  tables.put("GachaTicket", "ticketID | gachaType | gachaID | nameStringIndex | displayResource",
             {"1 | 0 | 5 | ##NAME##TICKET | /ticket"});
  tables.put("GachaMall_0", "productID | scroll_index1", {"5 | draw"});
  tables.put("badge", "id | resource", {"7 | /brave"});
  // The ticket is expected to show "/badges", so the row of type 49 counts and not simply the
  // first one.
  tables.put("badge_gacha", "gacha_type | resource", {"4 | /vey", "49 | /badges"});
  // The user coin is asked for with ID 99, though its row has 1, and must still get this name and
  // picture.
  tables.put("guild_dispatch_item", "itemType | itemId | name | resource",
             {"64 | 1 | coin | /coin", "67 | 3 | coin | /change"});
  tables.put("duelist_free_ticket",
             "type | rewardItem.reward_iteminfoID | rewardItem.nameIndex | resourcePath",
             {"1 | 9 | free | /free"});
  // The landmark is found by its ID 101, its piece by the type 3.
  tables.put("Item_LandMark", "itemInfoID | type | nameIndex | abilityIds | abilityPercents",
             {"101 | 3 | tower | 0;0;0;0;0;0;0;0;0;0 | 0;0;0;0;0;0;0;0;0;0"});
  tables.put("map_tuning_item", "itemType | itemNameIndex | resourcePath", {"86 | bricks | /bricks"});
  tables.put("dropreward_info", "item_name | ui_display_resource", {"box | /box"});
  tables.put("Client/item_get_info", "itemType | itemInfoID", {"47 | 20001"});
  // Capsule 5 leads to chapter 5, whose unlock ID 1 is the fixture's Fox; hence "Fox Capsule".
  // Capsule 20001 has a text of its own.
  tables.put("note_char",
             "m_chapter_id | m_idx | m_unlock_type | m_listUnlockId | m_unlock_grade | m_unlock_desc",
             {"5 | 0 | 7 | 1 | 3 | ##GRADE##NAME"});
  const struct {
    int32_t type, id;
    const char *name, *picture;
  } cases[] = {
      {T::ITEM_TYPE_GACHA_TICEKT, 1, "Star Draw Ticket", "Sprite/ticket"},
      {T::ITEM_TYPE_BADGE, 7, "Brave", "Sprite/brave"},
      {T::ITEM_TYPE_BADGE_GACHA_TICKET, 1, "badge_gacha_ticket", "Sprite/badges"},
      {T::ITEM_TYPE_GUILD_USER_COIN, 99, "Guild Coin", "Sprite/coin"},
      {T::ITEM_TYPE_GUILD_DISPATCH_CHANGE_COIN, 3, "Guild Coin", "Sprite/change"},
      {T::ITEM_TYPE_FREE_ENCHANT, 9, "Free Try", "Sprite/free"},
      {T::ITEM_TYPE_LANDMARK, 101, "Tower", ""},
      {T::ITEM_TYPE_LANDMARK_PIECE, 3, "Tower Piece", ""},
      {T::ITEM_TYPE_LANDMARK_BRICK, 0, "Bricks", "Sprite/bricks"},
      {T::ITEM_TYPE_DROP_REWARD, 0, "Found Things", "Sprite/box"},
      {T::ITEM_TYPE_CAPSULE, 20001, "Gear Capsule", "Sprite/icon_group/icon_money/common_icon_capsule_goods"},
      {T::ITEM_TYPE_CAPSULE, 5, "Fox Capsule", "Sprite/icon_group/icon_money/common_icon_capsule_char"},
      {T::ITEM_TYPE_CAPSULE, 50000, "", ""},
  };
  // An empty picture means that there is none, without "Sprite" in front. Capsule 50000 is in no
  // table and has neither name nor picture.
  for (const auto& [type, id, name, picture] : cases) {
    EXPECT_EQ(strings().GetItemTypeOriginalName(type, id), name) << type << ' ' << id;
    EXPECT_EQ(strings().GetTextureNameFromItemType(type, id), picture) << type << ' ' << id;
  }
}

TEST_F(ItemTextsTest, ProductsAreCalledLikeWhatTheyGive) {
  tables.put("Shop_List",
             "productID | nameIndex | rewardItemInfo.reward_ItemType | rewardItemInfo.reward_iteminfo_value",
             {"4 | s1979##COUNT | 3 | 500"});
  // Without a nameIndex the wallet product takes the name of its item, which has no COUNT, so the
  // 70 is not shown.
  tables.put("WalletMall_0", "productID | rewardItemType | rewardItemValue", {"4 | 3 | 70"});
  EXPECT_EQ(strings().GetProductName(4), "Gold 500");
  EXPECT_EQ(strings().GetWalletName(4), "Gold");
  // No topaz table was put in, so the search must cope with a missing list.
  EXPECT_EQ(strings().GetTopazName(4), "");
}

TEST_F(ItemTextsTest, NameKeysMayHaveParts) {
  const auto written = [](std::string_view key, int64_t count) {
    return StringManager::GetDisplayString(key, T::ITEM_TYPE_DICE, 3, count);
  };
  // "fox" is an ordinary key, NAME is the dice's own name, and no space comes between them.
  EXPECT_EQ(written("fox##NAME##COUNT", 2), "FoxRed Dice x2");
  EXPECT_EQ(written("NAME##COUNT", -1), "Red Dice");
  // This key isn't empty but has only empty parts, so it gives nothing, unlike the empty key
  // below, which takes the item's name.
  EXPECT_EQ(written("####", 1), "");
  EXPECT_EQ(written("", 1), "Red Dice");
}

}  // namespace
