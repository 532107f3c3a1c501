#include "text/icon_texts.h"

#include "data/records/define.h"
#include "data/tables/test_tables.h"
#include "text/string_manager.h"

namespace {

using ITEM_TYPE = Define::ITEM_TYPE;
using IconTextsTest = TablesTest;

TEST_F(IconTextsTest, APictureThatIsMissingGivesWayToTheDefault) {
  tables.put("DefaultResources", "characterID | skillCardID | randomBoxPath", {"1 | 50 | /portrait_penguin"});
  tables.put("Item_SkillCard_1", "id | mail_DisplayResource",
             {"50 | /portrait_penguin", "60 | /portrait_fox", "61 | /missing"});
  tables.put("Item_Random_Box", "itemInfoID | mail_DisplayResource", {"1 | /missing"});
  const struct {
    int32_t type, id;
    const char* path;
  } cases[] = {
      {ITEM_TYPE::ITEM_TYPE_GOLD, 0, "Sprite/icon_group/icon_money/common_icon_coin"},
      {ITEM_TYPE::ITEM_TYPE_SKILLCARD, 60, "Sprite/portrait_fox"},
      {ITEM_TYPE::ITEM_TYPE_SKILLCARD, 61, "Sprite/portrait_penguin"},
      {ITEM_TYPE::ITEM_TYPE_RANDOM_BOX, 1, "Sprite/portrait_penguin"},
      {ITEM_TYPE::ITEM_TYPE_RANDOM_BOX, 2, ""},
      {ITEM_TYPE::ITEM_TYPE_CHARACTER, 1, ""},
  };
  for (const auto& [type, id, path] : cases) EXPECT_EQ(strings().GetTextureNameFromItemType(type, id), path);
  EXPECT_EQ(strings().GetFullTextureName(ITEM_TYPE::ITEM_TYPE_CHARACTER, "/missing", -1), "Sprite/missing");
}

TEST_F(IconTextsTest, PicturesOfMoneyAndRestrictionsHaveTheirFolders) {
  EXPECT_EQ(strings().GetFullTextureName(UITEXTURE_PATH_TYPE::MONEY, "coin"),
            "Sprite/icon_group/icon_money/coin");
  EXPECT_EQ(strings().GetNationalWarRestrictIcon("dice", true, true),
            "Sprite/icon_group/icon_restrict/dice_big");
}

}  // namespace
