#include "data/tables/story_tables.h"

#include <gmock/gmock.h>

#include "data/records/rows_story.h"
#include "data/tables/test_tables.h"
#include "testing/log_watch.h"

namespace {

struct StoryTablesTest : TablesTest {};

TEST_F(StoryTablesTest, StagesBeginWithTheTutorial) {
  expectError("GetStoryModeInfo failed");
  expectError("GetStoryModePhase failed");
  EXPECT_EQ(store.GetStoryModeInfo(0, 1), nullptr);

  tables.put("Storymode", "id", {});  // no stages, but a first match to learn the game
  store._storymodeInfoMap.reload();
  EXPECT_NE(store.GetStoryModeInfo(0, 1), nullptr);

  tables.put("tutorial", "tutorialIndex | rewardItemInfo.reward_iteminfo_value", {"0 | 500"});
  tables.put("Storymode", "id | mainPhase | subPhase", {"4 | 0 | 2", "-1 | 3 | 1", "5 | 2 | 1"});
  tables.put("Storymode_Phase_2_1", "type | arg", {"STORY | opening", "2 | "});
  DataManager::get().LoadData();
  const auto stages = store.GetStoryModeInfoList(0);
  ASSERT_EQ(stages.size(), 2u);
  EXPECT_EQ(stages[0]->rewardItemInfo.reward_iteminfo_value, 500);
  EXPECT_EQ(stages[0]->questItemInfo[0].id, STORYMODE_QUEST_TYPE::BANKRUPT);
  EXPECT_EQ(store.GetLastStoryMainPhase(), 2);
  EXPECT_EQ(store.GetStoryModePhase(2, 1, 1)->type, STORYMODE_PHASE_TYPE::GAME);
  EXPECT_EQ(store.GetStoryModePhase(2, 1, 2), nullptr);
  EXPECT_EQ(store.GetStoryModePhase(0, 1, 0), nullptr);
}

TEST_F(StoryTablesTest, LinesAreSaidWhenTheirConditionIsMet) {
  using Type = STORY_INGAME_SCRIPT_TYPE;
  tables.put("Client/Story_Ingame_Script_7", "id | playerID | conditionType | scriptValue | repeatCount",
             {"1 | 5 | 2 | 24 | 2", "2 | 0 | 4 | 3;5000 | 1", "3 | 0 | 8 | 3;7 | 1", "4 | 0 | 9 | 3 | 1",
              "5 | 5 | 2 | 24 | 9"});
  const auto line = [&](int32_t type, std::vector<int64_t> values, std::map<int32_t, int32_t> said = {}) {
    const auto* found = store.GetStoryIngameScriptList(7, said, type, values);
    return found ? found->id : 0;
  };
  EXPECT_EQ(line(Type::GIVE_TURN, {5, 24}), 1);
  EXPECT_EQ(line(Type::GIVE_TURN, {4, 24}), 0);
  EXPECT_EQ(line(Type::LOSE_VEY, {3, 5000}), 2);
  EXPECT_EQ(line(Type::LOSE_VEY, {3, 4999}), 0);
  EXPECT_EQ(line(Type::USE_SKILL, {3, 7}), 3);
  EXPECT_EQ(line(Type::USE_SKILL, {3, 8}), 0);
  EXPECT_EQ(line(Type::GOLD_COW, {3}), 4);
  EXPECT_EQ(line(Type::GIVE_TURN, {5, 24}, {{1, 1}}), 1);
  EXPECT_EQ(line(Type::GIVE_TURN, {5, 24}, {{1, 2}}), 5) << "the first one is used up";
  EXPECT_EQ(store.GetStoryIngameScript(7, 4)->conditionType, Type::GOLD_COW);
  EXPECT_EQ(store.GetStoryIngameScript(8, 4), nullptr);
}

TEST_F(StoryTablesTest, TheMainStoryIsListedUpToItsIndex) {
  tables.put("mainStory", "index", {"1", "5", "3"});
  EXPECT_EQ(store.GetMissionMainStoryInfoList(-1).size(), 1u);
  EXPECT_EQ(store.GetMissionMainStoryInfoList(3).size(), 2u);
  EXPECT_EQ(store.GetMissionMainStoryInfo(3), nullptr);
}

}  // namespace
