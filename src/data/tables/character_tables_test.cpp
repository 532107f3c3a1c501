#include "data/tables/character_tables.h"

#include <gmock/gmock.h>

#include "core/time_manager.h"
#include "data/records/rows_character.h"
#include "data/records/rows_character_upgrade.h"
#include "data/tables/test_tables.h"

namespace {

struct CharacterTablesTest : TablesTest {};

TEST_F(CharacterTablesTest, AbilitiesGrowFromTwoFifthsToTheirWhole) {
  struct Case {
    double maxValue;
    int maxLevel, level;
    double value;
  };
  for (const auto& [maxValue, maxLevel, level, value] :
       {Case{5, 6, 1, 2}, {5, 2, 1, 4}, {100, 10, 5, 70}, {100, 10, 10, 100}, {10, 3, 0, 4}, {0, 3, 1, -1}})
    EXPECT_EQ(CharacterTables::GetCharacterAbilityValue(maxValue, maxLevel, level), value) << maxValue;

  tables.put("Character_EnchantInfo", "limitLevel", {"5", "10"});
  tables.put("character_7_Stats", "abilityType | abilityMaxValue[1]", {"3 | 100", "4 | 0"});
  EXPECT_EQ(store.GetCharacterAbilityValue(3, 1, 5, 7), 70);
  EXPECT_EQ(store.GetCharacterAbilityValue(3, 0, 5, 7), -1);
  EXPECT_EQ(store.GetCharacterAbilityValue(4, 1, 5, 7), -1);
  EXPECT_EQ(store.GetCharacterAbilityValue(3, 1, 5, 8), -1);
  EXPECT_EQ(store.GetCharacterAbilityList(7, 1).size(), 1u);
}

TEST_F(CharacterTablesTest, LevelsComeFromTheCharactersOwnFile) {
  tables.put("Item_Character", "itemInfoID | levelIndex", {"1 | 4", "2 | 4", "1 | 9"});
  tables.put("Char_Level_Info_4", "levelInfo[2].exp", {"0", "150"});
  EXPECT_EQ(store.GetCharacterLevel(1, 2, 2)->exp, 150);
  EXPECT_EQ(store.GetCharacterLevel(2, 2, 1)->exp, 0);
  for (const auto [character, grade, level] : {std::array{1, 2, 0}, {1, 2, 3}, {1, 11, 1}, {3, 2, 1}})
    EXPECT_EQ(store.GetCharacterLevel(character, grade, level), nullptr) << character << grade << level;
  EXPECT_EQ(tables.reads["Char_Level_Info_4"], 1);
}

TEST_F(CharacterTablesTest, AnEvolvedCharacterBelongsToItsFirstForm) {
  tables.put("Item_Character", "itemInfoID | backwardID", {"1 | 0", "2 | 1", "3 | 2", "8 | 9", "9 | 8"});
  EXPECT_EQ(store.GetCharacterGroup(3), 1);
  EXPECT_EQ(store.GetCharacterGroup(77), 77);
  EXPECT_THAT(store.GetCharacterGroup(8), testing::AnyOf(8, 9)) << "a ring ends somewhere";
}

TEST_F(CharacterTablesTest, ASkillBelongsToARangeOfGrades) {
  tables.put("char_skill", "charID | minCharGrade | maxCharGrade | skillID",
             {"1 | 0 | 3 | 50", "1 | 4 | 6 | 51"});
  EXPECT_EQ(store.GetCharacterSkillInfo(1)->skillID, 50);
  EXPECT_EQ(store.GetCharacterSkillInfo(1, 6)->skillID, 51);
  EXPECT_EQ(store.GetCharacterSkillInfo(1, 7), nullptr);
  EXPECT_TRUE(store.IsCharacterSkill(51));
}

TEST_F(CharacterTablesTest, SmeltingEventsEndAtTheirEnd) {
  tables.put("char_random_smelt_event", "startTime | endTime | characterID | grade | probID",
             {"2024-01-01 | 2024-02-01 | 1 | 3 | 10", "2024-01-15 | 2024-03-01 | 1 | 3 | 11",
              "-1 | -1 | 2 | 3 | 12"});
  const int64_t february = TimeManager::ToUTCTime("2024-02-01");
  EXPECT_EQ(store.GetRandomSmeltEventCharProb(1, 3, february - 1)->probID, 10);
  EXPECT_EQ(store.GetRandomSmeltEventCharProb(1, 3, february)->probID, 11);
  EXPECT_EQ(store.GetRandomSmeltEventCharProb(2, 3, february), nullptr);

  tables.put("Client/item_event_string", "itemId | strKey | endTime", {"5 | event | 2024-02-01"});
  TimeManager::SetUTCStandard(february - 1);
  EXPECT_EQ(store.GetRandomSmeltStringData(5), "event");
  TimeManager::SetUTCStandard(february);
  EXPECT_EQ(store.GetRandomSmeltStringData(5), "");
}

}  // namespace
