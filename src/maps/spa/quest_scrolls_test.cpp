/*
 * Plays scripted messages to check that an offer has no swap button if its second scroll doesn't
 * exist, and that a tap opens the scroll's panel only outside auto play.
 */
#include "match/script/test_script.h"

namespace {

struct QuestScroll : ScriptedMatch {
  void SetUp() override {
    begin(
        "room seats=2 mapID=116\nGIVE_TURN toId=1 remainedCycle=20 diceNum=2\n"
        "PAUSE_TURN playerID=1 bIs=false\nwait 2");
  }
};

TEST_F(QuestScroll, IsNotSwappedForOneThatDoesNotExist) {
  play("SELECT_QUEST playerID=1 _selectQuestIndex=1,-1 _selectQuestState=1,0\nwait 1");
  picture("scroll_without_swap");
  EXPECT_TRUE(shown("INGAME_quest_scroll", "main/btn_confirm"));
  EXPECT_FALSE(shown("INGAME_quest_scroll", "main/btn_extra"));
  // The error comes from offer, which looks up the row of -1 to decide about the swap.
  EXPECT_THAT(errors(), testing::ElementsAre(testing::HasSubstr("no quest scroll -1")));
}

TEST_F(QuestScroll, StaysShutWhileTheServerPlays) {
  play("SELECT_QUEST_NOTICE playerID=1 _selectQuestIndex=1 _selectQuestState=1 _pivotCount=3\nwait 1");
  // Auto play is tried first, while the panel is still shut.
  for (const bool isAutoPlay : {true, false}) {
    main().IsAutoPlay = isAutoPlay;
    tap("HUD_01", "scroll_btn_point_badge/INGAME_BTN_SCROLL/face/btn_theme");
    pass(0.3);
    EXPECT_EQ(shown("INGAME_quest_scroll_select", "window").alive(), !isAutoPlay);
  }
}

}  // namespace
