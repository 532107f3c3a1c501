/*
 * Compares the item texts with expected strings, then checks the labels in a running scene. Where
 * a text depends on the tables, the expected values are read from the same tables, so new table
 * data doesn't break the tests. The scene test changes the switch and the QA flag one at a time
 * and lets time pass after each, because labels are laid by `update`.
 */
#include "devtools/item_debug.h"

#include "app/game_global.h"
#include "core/build_setting.h"
#include "data/records/mission_info.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "items/item_info.h"
#include "items/owned/skill_card.h"
#include "testing/playing.h"
#include "text/format.h"
#include "widgets/label.h"

namespace {

using devtools::describe;
using devtools::ItemDebug;
using testing::HasSubstr;

TEST(ItemDebug, TellsWhatAnItemIsToTheServers) {
  REWARD_ITEM_INFO reward;
  reward.reward_ItemType = 8;
  reward.reward_iteminfoID = 3;
  reward.reward_iteminfo_value = 1;
  EXPECT_EQ(describe(reward), "ItemType: 8\nId: 3\nValue: 1");
  MissionInfo mission;
  mission.mission_type = Define::USER_MISSION_TYPE::MT_DAILY;
  mission.mission_seq = 70;
  EXPECT_EQ(describe(mission), "Type: MT_DAILY\nSeq: 70");
  USER_PET_INFO pet;
  pet.seq = 5;
  pet.id = 2;
  pet.currentStatPoint = 9;
  EXPECT_EQ(describe(pet), "Seq: 5\nId: 2\nSp: 9");
  USER_ITEM_SKILL card;
  card.seq = 12;
  card.iteminfo_skill_ID = 4;
  // Only the id and seq are fixed by the test; type, season and level come from the table row of
  // card 4.
  const ITEM_SKILLCARD& row = *SkillCard::Create(card)->skillCardInfo();
  EXPECT_EQ(describe(*SkillCard::Create(card)),
            text::format("Id: 4\nSeq: 12\nType: {0}\nS: {1} G: {2}", row.type, row.season, row.level));
  // The fields that aren't set show their defaults, among them level 1 and owner -1.
  EXPECT_EQ(describe(ItemGetInfoArg{.itemType = 8, .itemInfoID = 3}),
            R"({"itemType":8,"itemInfoID":3,"grade":0,"level":1,"ownerId":-1,"panelDepth":0})");
}

TEST(ItemDebug, TellsAllPrizesOfARandomBox) {
  const int32_t type = Define::ITEM_TYPE::ITEM_TYPE_RANDOM_BOX;
  // Takes the first box of the table, whose first index must be 1 or more, since `prizesOf` skips
  // lower ones.
  const ITEM_RANDOM_BOX& box = *tables()._itemRandomBoxtMap.begin();
  const std::string told = describe(ItemGetInfoArg{.itemType = type, .itemInfoID = box.itemInfoID});
  const int32_t index = box.prob_index[0];
  EXPECT_THAT(told,
              HasSubstr("}\n\nprob_index: " + std::to_string(index) + "\nprob:itemType:id:value itemName\n"));
  const ITEM_RANDOM_BOX_PROB& prize = tables()._itemRandomBoxProbtMap.find(index)[0];
  EXPECT_THAT(told,
              HasSubstr(text::format("\n{0} : {1} : ", prize.prob, prize.rewardItemInfo.reward_ItemType)));
  EXPECT_THAT(describe(ItemGetInfoArg{.itemType = type, .itemInfoID = -5}),
              HasSubstr("no table knows this box"));
}

struct ItemLabels : Playing {};

TEST_F(ItemLabels, LieOverWhatIsShownInAQABuild) {
  engine::Object::create("tester").add<ItemDebug>();
  go(SCENE_CHARACTER);
  pass(1);
  const std::string id = "Id: " + std::to_string(global().EquipInfo.character.iteminfo_char_ID);
  // Looks for the label's object name and for a text that starts with the id of the equipped
  // character, so labels of other items don't count.
  const auto isLabelled = [&] {
    bool found = false;
    for (const auto& root : engine::World::current().roots())
      for (const auto& label : root->allInChildren<widget::Label>())
        found |= label->object().name() == "item_debug" && label->text().starts_with(id);
    return found;
  };
  ItemDebug::setIsEnable(true);
  pass(1);
  // The switch alone is not enough: without the QA flag `update` returns before it labels
  // anything.
  EXPECT_FALSE(isLabelled());
  BuildSetting::_isQA = true;
  pass(1);
  EXPECT_TRUE(isLabelled());
  picture("item_labels");
  // A random box makes the popup's label carry the long prize list, which the picture then shows.
  util::ShowPopupItemGetInfo(Define::ITEM_TYPE::ITEM_TYPE_RANDOM_BOX,
                             tables()._itemRandomBoxtMap.begin()->itemInfoID);
  pass(2);
  picture("box_label");
  back();
  ItemDebug::setIsEnable(false);
  pass(1);
  // The labels still exist but are deactivated, so this also relies on the search passing over
  // inactive objects.
  EXPECT_FALSE(isLabelled());
}

}  // namespace
