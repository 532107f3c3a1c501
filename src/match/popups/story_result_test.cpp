#include "data/tables/data_manager.h"
#include "match/aiming/test_cards.h"
#include "match/popups/popup_openers.h"
#include "match/quests/match_quests.h"
#include "testing/sight.h"

namespace {

struct StoryResult : ScriptedCards {
  void end(bool isWin, std::vector<STORYMODE_QUEST_ITEM_INFO> progress, int32_t id = 7) {
    if (result) result->destroyNow();
    STORYMODE_INFO story = *tables().GetStoryModeInfo(1, 1);
    story.id = id;
    story.questItemInfo = {{{1, 1}, {11, 3}, {7, 3}}};
    RefreshStoryMode(main(), &story, std::move(progress), false);
    PopupOpeners::of(main()).ShowResultStory(isWin);
    result = shown(isWin ? "INGAME_RESULT_STORY_WIN" : "INGAME_RESULT_STORY_LOSE");
    ASSERT_TRUE(result);
  }
  bool has(std::string_view path) const { return result->find(path)->activeInHierarchy(); }
  std::string says(std::string_view path) const { return result->find(path)->get<widget::Label>()->text(); }

  engine::Ref<engine::Object> result;
};

TEST_F(StoryResult, FitsItsScreenInKorean) {
  engine::settings::setText("LOCAL_LANGUAGE", "kr");
  loadLanguage();
  StringManager::Instance().LoadData("kr", true);
  begin();
  end(true, {{1, 1}, {11, 3}, {7, 2}});
  pass(1);
  EXPECT_EQ(says("reward/complete/stamp/label"), "획득 완료!");
  for (const sight::Flaw& flaw : sight::flaws()) ADD_FAILURE() << flaw.what;
  picture("story_korean");
}

TEST_F(StoryResult, JudgesTheGoalsAndStampsAFirstWin) {
  begin();
  end(true, {{7, 2}, {11, 4}, {1, 1}});
  EXPECT_EQ(says("number/lb_number"), "07");
  EXPECT_EQ(says("sub_02/txt"), "Pass the start 3 times (3/3)");
  EXPECT_TRUE(has("sub_03/clear") && has("reward") && !has("reward/complete"));
  pass(1);
  EXPECT_TRUE(has("reward/complete"));
  picture("story_won");

  end(false, {{1, 0}, {7, 2}});
  pass(1);
  EXPECT_TRUE(has("sub_01/failed") && has("sub_03/clear") && !has("reward")) << "a lost stage pays nothing";
  end(false, {{1, 1}, {7, 3}});
  pass(1);
  EXPECT_TRUE(has("sub_01/clear") && has("sub_03/failed") && !has("reward"));
  EXPECT_FALSE(has("sub_02/clear") || has("sub_02/failed"));
  picture("story_lost");

  end(true, {}, 0);
  pass(1);  // the tutorial
  EXPECT_TRUE(has("sub_03/clear") && !has("reward/complete"));

  main().notes<StoryQuests>()._isRetry = true;
  end(true, {{7, 0}});
  EXPECT_TRUE(has("reward/complete"));
}

}  // namespace
