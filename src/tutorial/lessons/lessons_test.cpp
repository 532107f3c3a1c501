#include "app/game_global.h"
#include "app/privileges.h"
#include "data/tables/data_manager.h"
#include "engine/settings.h"
#include "net/messages/story.h"
#include "testing/playing.h"
#include "tutorial/lessons/tutorial_manager.h"
#include "ui/scene_message_ex.h"

namespace {

constexpr const char* highBox = "TUTORIAL_DIALOGUE_GUIDE/main/TouchArea";

struct Lessons : Playing {
  static SceneMessageEx& lobby() { return *SceneMessageEx::current(); }
  static bool plays() { return SceneMessageEx::current() && SceneMessageEx::current()->IsPlayingTutorial(); }
  static void forget(const char* lesson) {
    engine::settings::remove(lesson);
    DataManager::get().LocalTutorialStates.erase(lesson);
  }
};

TEST_F(Lessons, TheLobbyIsShownAndOnlyTheLitButtonAnswers) {
  forget("tutorial_newbie_guide_popup");
  ASSERT_TRUE(lobby().ProcessTutorialLocal("tutorial_newbie_guide_popup"));
  pass(1), picture("lesson_vey"), tap(highBox);
  pass(1), picture("lesson_bag"), tap(highBox);
  pass(1), tap(highBox);
  pass(1), picture("lesson_play");
  EXPECT_FALSE(canTap("btn_shop"));
  EXPECT_FALSE(canTap("btn_mission"));
  tap("btn_game_start");
  EXPECT_FALSE(plays());
  EXPECT_FALSE(lobby().ProcessTutorialLocal("tutorial_newbie_guide_popup")) << "it has been finished";
}

TEST_F(Lessons, SkippingEndsALessonForGood) {
  forget("tutorial_newbie_guide_nickname");
  ASSERT_TRUE(lobby().ProcessTutorialLocal("tutorial_newbie_guide_nickname"));
  pass(1), back(), picture("lesson_leave"), tap("btn_continue");
  EXPECT_TRUE(plays());
  tap("GUIDE_TUTORIAL/btn_skip");
  EXPECT_FALSE(plays());
  EXPECT_FALSE(lobby().ProcessTutorialLocal("tutorial_newbie_guide_nickname"));
}

TEST_F(Lessons, TheServerLearnsOfItsLessonsAndARefusalShutsNobodyIn) {
  privileageInfo().tutorial.fill(0), player().privilege.tutorial.fill(0);
  for (const bool refuses : {true, false}) {
    if (refuses) servers().refuse<P_CG_USE_TUTORIAL>(PACKET_ERROR_CODE::ERROR_USE_TUTORIAL);
    ASSERT_TRUE(lobby().ProcessTutorial("tutorial_guild_tab"));
    pass(1), tap(highBox), pass(1);
    EXPECT_FALSE(plays());
    EXPECT_EQ(bool(shows("The tutorial could not be saved.")), refuses);
    servers().restore(), pass(4);
  }
  EXPECT_FALSE(lobby().ProcessTutorial("tutorial_guild_tab"));
  EXPECT_EQ(player().privilege.tutorial[20], 1);
}

TEST(TutorialPhases, AreReadWithTheirLines) {
  const auto phases = readPhases(R"([
    {"type": "SHOW_DIALOGUE", "args": ["a", 2], "endTriggers": [{"type": "TIME_END", "args": ["1.5"]}]},
    {"type": "HIDE_SPOT_LIGHT"}])");
  ASSERT_EQ(phases.size(), 2u);
  EXPECT_EQ(phases[0]._argList.number(1), 2);
  EXPECT_EQ(phases[0]._endTriggerList[0]._argList.decimal(0), 1.5);
  EXPECT_EQ(phases[1].lineCount, 3);
  EXPECT_THROW(readPhases(R"([{"type": "NOTHING"}])"), std::runtime_error);
  EXPECT_THROW(phases[0]._argList.number(0), std::invalid_argument);
}

}  // namespace
