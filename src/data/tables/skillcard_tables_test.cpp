/*
 * Checks the skill card lookups against small tables that each test puts in place as text: a
 * table's name, a header that names the columns, then the rows. The lookups are then asked at the
 * edges, such as an id that occurs twice, the exact moment when a hologram ends, or a script whose
 * percent is 0.
 */
#include "data/tables/skillcard_tables.h"

#include <gmock/gmock.h>

#include "core/time_manager.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/test_tables.h"
#include "testing/log_watch.h"

namespace {

struct SkillCardTablesTest : TablesTest {};

TEST_F(SkillCardTablesTest, CardsOfAllFilesFollowEachOther) {
  // The second row with id 10 is reported and dropped, so the first keeps its place and its
  // values.
  expectError("key 10 is taken");
  tables.put("Item_SkillCard_1", "id | type | equip_group | listOption", {"10 | 1 | 5 | 0"});
  tables.put("Item_SkillCard_4", "id | type | equip_group | listOption", {"40 | 2 | 5 | 0"});
  tables.put("Item_SkillCard_OnlyBlack", "id | type | equip_group | listOption",
             {"5 | 2 | 6 | 0", "10 | 9 | 5 | 0"});
  std::vector<int> ids;
  for (const ITEM_SKILLCARD& card : store._itemSkillCardMap) ids.push_back(card.id);
  // The order is that of the files and then of the rows, not of the ids. Hence type 2 gives card
  // 40, which comes before card 5.
  EXPECT_THAT(ids, testing::ElementsAre(10, 40, 5));
  EXPECT_EQ(store.GetSkillCardByType(2)->id, 40);
  // Cards 10 and 40. The dropped row names group 5 too and would have made it three.
  EXPECT_EQ(store.GetSkillCardListByType(5).size(), 2u);
}

TEST_F(SkillCardTablesTest, HologramsEndAndThoseOfCharactersBeginWithTheirEvent) {
  const int64_t end = TimeManager::ToUTCTime("2024-02-01");
  tables.put("Item_SkillCard_1", "id | type | level | hologramTime | listOption",
             {"1 | 7 | 3 | 2024-02-01 | 0", "2 | 7 | 3 | 2024-02-01 | 0", "3 | 7 | 3 | -1 | 0"});
  tables.put("char_skill", "charID | minCharGrade | skillID", {"50 | 4 | 2"});
  tables.put("EventBuff_Character", "id | grade | start_time | end_time",
             {"50 | 4 | 2024-01-10 | 2024-01-11"});
  // The end itself no longer counts: one step before it the card is a hologram, at it not.
  EXPECT_TRUE(store.GetSkillHologramTuple(1, end - 1).plain);
  EXPECT_FALSE(store.GetSkillHologram(1, end));
  // A hologramTime of -1 makes no hologram at any time, not even at 0.
  EXPECT_FALSE(store.GetSkillHologram(3, 0));
  // Card 2 is the skill of character 50 at grade 4. At the very moment when that event starts it
  // is not a hologram yet.
  EXPECT_FALSE(store.GetSkillHologram(2, TimeManager::ToUTCTime("2024-01-10")));
  EXPECT_TRUE(store.GetSkillHologramTuple(2, end - 1).ofCharacter);
}

TEST_F(SkillCardTablesTest, CardsMayTakeTheFineControlOfTheDiceAway) {
  const int64_t end = TimeManager::ToUTCTime("2024-02-01");
  tables.put("Item_SkillCard_1", "id | type | level | hologramTime | listOption",
             {"1 | 7 | 3 | 2024-02-01 | 0"});
  // The first row that the card's level reaches decides.
  tables.put("Micro_ctrl_exception", "skillType | grade | checkHologram", {"7 | 5 | 0", "7 | 3 | 1"});
  // The card's level 3 does not reach grade 5, so the row with grade 3 decides. Its checkHologram
  // ties the answer to the hologram, which is over at `end`.
  EXPECT_TRUE(store.IsRemoveDiceMicroCtrl(1, end - 1));
  EXPECT_FALSE(store.IsRemoveDiceMicroCtrl(1, end));
}

TEST_F(SkillCardTablesTest, ReinforcementOfAnyCardOfAType) {
  tables.put("SkillReinforceLevel", "id | type | maxLevel", {"30 | 4 | 1", "-1 | 5 | 2", "30 | 5 | 3"});
  // The row with -1 fits any card and comes before the one for card 30, so it wins with 2 instead
  // of 3.
  EXPECT_EQ(store.GetSkillReinforceLevelInfo(30, 5)->maxLevel, 2);
  EXPECT_EQ(store.GetSkillReinforceLevelInfo(31, 4), nullptr);
}

TEST_F(SkillCardTablesTest, ScriptsTellByHowMuchTheyWeakenGoods) {
  // Positions count a script's arguments from 0: in buff(60,0,3,0,20), 2 and 4 give 3 turns and 20
  // percent. A first position from 100 on, like 150, is itself the result. Skill type -1 fits
  // every type.
  tables.put("Client/decrease_Goods", "key | positions | skillTypes",
             {"60 | 2,4 | 5;7", "60 | 1 | 9", "61 | 1 | -1", "62 | 150,1 | 5", "1000 | 1,2 | -1"});
  struct Case {
    int skillType;
    const char* script;
    int turns, percent;
  };
  // A percent of 0 does not count, so the fifth case goes on to buff 62.
  for (const auto& [skillType, script, turns, percent] : {Case{5, "buff(60,0,3,0,20)", 3, 20},
                                                          {9, "buff(60,0,3,0,20)", -1, -1},
                                                          {9, "addbuff(61,15)", 61, 15},
                                                          {5, "buff(62,30)", 150, 30},
                                                          {5, "buff(60,0,3,0,0),buff(62,30)", 150, 30},
                                                          {5, "use(gooods,2,40)", 2, 40},
                                                          {5, "select(bank)", -1, -1}}) {
    const auto weakening = store.GetDecreaseGoodsBuff(skillType, parseScripts(script));
    EXPECT_EQ(std::pair(weakening.turns, weakening.percent), std::pair(turns, percent)) << script;
  }
}

TEST_F(SkillCardTablesTest, ABuffsScriptIsFoundByItsNameAndType) {
  const auto scripts = parseScripts("move(3),addbuff(7,1),buff(8,2)");
  // The name "addbuff" contains "buff" as well, but its type is 7, so the search goes on to the
  // third script.
  EXPECT_EQ(SkillCardTables::FindBuffSkillScript("buff", 8, scripts), &scripts[2]);
  EXPECT_EQ(SkillCardTables::FindBuffSkillScript("-1", 8, scripts), nullptr);
}

}  // namespace
