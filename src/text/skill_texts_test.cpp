#include "text/skill_texts.h"

#include <gtest/gtest.h>

#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/test_tables.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "text/string_so.h"
#include "text/test_texts.h"

namespace {

struct SkillTextsTest : testing::Test {
  TestTables tables;
  TestTexts texts{{{"tax", "Takes {0}%"},
                   {"tax_ingame", "Takes {0}"},
                   {"lottery_ingame", "{0} or {1}"},
                   {"walk", "Pick one of {0} blocks, {1} times"},
                   {"insure_ingame", "{0}%: {1}"},
                   {"drawn", "Gives {0} at once"},
                   {"gone", "Expired: {0}"},
                   {"grow", "Grows by {0}"},
                   {"grow_ingame", "{0} and {1}"},
                   {"half", "Shares {0}"},
                   {"half_ingame", "Shares {0} now"},
                   {"illusionTimeLimitOver", "An illusion"},
                   {"turned", "Turned {0}"},
                   {"active_condition_2", "In your turn: "},
                   {"rise", "{0}%, +{1}"},
                   {"rise_name", "Rise"}}};

  SkillTextsTest() {
    TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2024-02-01"));
    tables.put("Item_SkillCard_1",
               "id | type | scriptListWhenUseSkill | scriptListWhenDrawSkill | descStrID | descStrArg | "
               "descStrID2 | "
               "descStrArg2 | illusionTime | listOption",
               {"1 | 6 | select(x),take(a,b,20) | give(5) | tax | 20 | drawn | 5 | -1 | 0",
                "2 | 57 | select(x),win(a,10,30) | - | lottery | | | | -1 | 0",
                "3 | 38 | select(x) | - | walk | 3;2 | | | -1 | 0",
                "4 | 159 | select(x),insure(a,50) | - | insure | 50 | | | -1 | 0",
                "5 | 1 | select(x) | - | tax | 1 | | | 2024-01-31 | 0",
                "6 | 279 | a(1),b(1,2,3),c(1),d(1,2,4) | - | grow | 9 | | | -1 | 0",
                "7 | 262 | a(1),b(1),buff(1,2,5) | - | half | | | | -1 | 0",
                "8 | 6 | broken(1) | - | tax | 20 | | | -1 | 0",
                "9 | 265 | steal(x,turnenhance,5) | - | grow | 9 | | | -1 | 0"});
    tables.put("SkillReinforceLevel", "id | type | maxLevel", {"-1 | 279 | 3", "-1 | 262 | 3"});
  }

  std::string describe(int32_t id, const SkillCardDesc& values = {}) const {
    return strings().GetSkillCardDesc(*DataManager::get()._itemSkillCardMap.find(id), values);
  }
};

TEST_F(SkillTextsTest, OutOfAMatch) {
  tables.put("Item_SkillCard_Limit", "id | descKey | descArg", {"1 | gone | 7"});
  const int64_t yesterday = TimeManager::ToUTCTime("2024-01-31");
  EXPECT_EQ(describe(1), "Takes 20%");
  EXPECT_EQ(describe(1, {.isInGame = true}), "Takes 20%") << "there is no match";
  EXPECT_EQ(describe(1, {.useWhenDraw = true}), "Gives 5 at once");
  EXPECT_EQ(describe(1, {.termTimeLimit = yesterday}), "Expired: 7");
  EXPECT_EQ(describe(5), "An illusion");
  EXPECT_EQ(describe(5, {.timeLimit = yesterday - 1}), "Takes 1%");
  EXPECT_EQ(describe(7), "Shares 5");

  tables.put(
      "Item_SkillCard_2",
      "id | type | scriptListWhenUseSkill | scriptListWhenHologram | hologramTime | descStrID | listOption",
      {"10 | 262 | a(1),b(1),buff(1,2,5) | a(1),b(1),buff(1,2,9) | 2024-01-31 | half | 0",
       "11 | 262 | a(1),b(1),buff(1,2,5) | a(1),b(1),buff(1,2,9) | 2024-02-02 | half | 0"});
  DataManager::get()._itemSkillCardMap.reload();
  EXPECT_EQ(describe(10, {.reinforceLevel = 1}), "Shares 5") << "no hologram any more";
  EXPECT_EQ(describe(11, {.reinforceLevel = 1}), "Shares 9");
  EXPECT_EQ(SkillTexts::GetSkillNameID(230), "Skill_Demon_invasion");
}

TEST_F(SkillTextsTest, WithTheAmountsOfTheMatch) {
  engine::World world;
  ROOM_INFO room;
  room.maxUserCount = 2;
  room.roomGameStart = 1'999'999;
  global().SetRoomInfo(room);
  auto& match = engine::Object::create("MainMessage").add<ingame_main>();
  global().Users[0]->_userInfo->accountSeq = 1;
  global().Users[0]->_playInfo._recentlyLoseMoney = 5000;
  match.JoinUser(global().Users[0]);
  match.CurrentMyPlayerID = 1;
  tables.put("skcd_trsd_ability", "id | type | ability1.type | ability1.value1 | name",
             {"70 | 5 | 9 | 2 | rise_name"});
  match.ExpectPlayer(1).AddToSkillTranscendAbility(3, 70);

  const SkillCardDesc inMatch{.isInGame = true};
  EXPECT_EQ(describe(1, inMatch), "Takes 399K");
  EXPECT_EQ(describe(2, inMatch), "199K or 599K");
  EXPECT_EQ(describe(3, inMatch), "Pick one of 5 blocks, 2 times");
  EXPECT_EQ(describe(4, inMatch), "50%: 2K");
  EXPECT_EQ(describe(8, inMatch), "Takes 20%") << "a script without the amount";
  EXPECT_EQ(describe(1, {.isInGame = true, .chargeShotValue = 3000}), "Takes 3K");
  EXPECT_EQ(describe(3, {.chargeShotValue = 3000}), "Pick one of 3 blocks, 2 times") << "no text for amounts";
}

TEST_F(SkillTextsTest, ReinforcedCardsGrow) {
  EXPECT_EQ(describe(6), "Grows by 9");
  EXPECT_EQ(describe(6, {.reinforceLevel = 2}), "6 and 8");
  EXPECT_EQ(describe(6, {.useWhenDraw = true, .reinforceLevel = 2}), "");

  EXPECT_EQ(describe(9, {.turnEnhance = 2}), "2 and 5");
  EXPECT_EQ(describe(9, {.turnEnhance = 7}), "5 and 5");

  StringSo settings;
  settings.Scripters = {{262, {{"buff", 2}, {"buff", 2}}}};
  const auto halved = [](int32_t value) { return value / 2; };
  const std::vector<SKILL_SCRIPT> scripts = parseScripts("buff(1,2,8),other(1,2,3),buff(1,2,6)");
  EXPECT_EQ(settings.GetDescByReinforceGeneral(262, scripts, "grow", halved), "4 and 3");
  EXPECT_EQ(settings.GetDescByReinforceGeneral(263, scripts, "half", halved), std::nullopt);
  EXPECT_EQ(settings.GetDescByReinforce(262, parseScripts("other(1)"), "half", 3), std::nullopt);
}

TEST_F(SkillTextsTest, TransformationsAndTranscendence) {
  tables.put("skillcard_transform", "id | transformDesc | transformDescArg | listOption",
             {"1 | turned | 4 | 0"});
  const auto& cards = DataManager::get()._itemSkillCardMap;
  EXPECT_EQ(strings().GetSkillCardTransformDesc(*cards.find(1)), "Turned 4");
  EXPECT_EQ(strings().GetSkillCardTransformDesc(*cards.find(2)), "");

  tables.put(
      "skcd_trsd_ability",
      "id | type | activeCondition | activeRate | ability1.value1 | ability1.value2 | ability1.value3 | "
      "ability2.value1 | ability2.value2 | ability2.value3 | name | desc",
      {"70 | 5 | 2 | 30 | 4 | -1 | -1 | -1 | -1 | -1 | rise_name | rise"});
  EXPECT_EQ(strings().GetSkillCardTranscendAbilityNameByType(5), "Rise");
  EXPECT_EQ(strings().GetSkillCardTranscendAbilityDesc(70), "In your turn: 30%, +4");
  EXPECT_EQ(strings().GetSkillCardTranscendAbilityDesc(71), "");
}

}  // namespace
