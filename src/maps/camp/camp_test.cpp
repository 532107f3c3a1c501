/*
 * Plays scripted server messages into a whole match on the camp's maps and checks both the model
 * and what is on the screen. The cases cover who shares what in a team, the sides a spectator
 * sees, a verdict that comes late, and an aim that is broken off.
 */
#include "maps/camp/camp_model.h"
#include "match/script/test_script.h"
#include "text/string_manager.h"

namespace {

struct CampCooking : ScriptedMatch {
  const CampModel& model() const { return CampModel::of(main()); }
};

// The viewer is player 3 and player 4 is on the same side. The script also holds values out of the
// usual range, such as fire_power 9, temperature 400 and the unknown dishes 9 and 77, which must
// do no harm.
TEST_F(CampCooking, ATeamSharesItsPotAndItsDishesButNotItsSeasonings) {
  StringManager::Instance().LoadData("kr", true);
  begin("room seats=4 teams=1 me=3 mapID=157");
  play(R"(CAMP_MATCH_COOK_SEASONING_LIST cook_id=1,2,3,9 seasoning_id=1,2,3,4
          CAMP_COOK_DATA playerID=4 is_cooking=true cook_id=2 fire_power=1 cooking_remain_turn_count=3
          CAMP_COOK_DATA playerID=1 is_cooking=true cook_id=77 fire_power=9 temperature=400
          CAMP_COMPLETE_COOK playerID=4 cook_id=2 cook_status=1 temperature=40
          CAMP_COMPLETE_COOK playerID=4 cook_id=2 cook_status=4 temperature=99
          CAMP_COMPLETE_COOK playerID=1 cook_id=3 cook_status=2
          CAMP_COMPLETE_COOK playerID=3 cook_id=1 cook_status=4
          CAMP_UPGRADE_COOK playerID=4 cook_id=2
          CAMP_UPGRADE_COOK playerID=3 cook_id=1
          CAMP_SEASONING playerID=4 id=2 have_count=3)");
  EXPECT_EQ(model().pots[CampModel::own].food_id, 2);
  EXPECT_FALSE(CampModel::isRed(main(), CampModel::own));
  EXPECT_TRUE(model().GetCookData(2)->is_complete_food);
  // The second end, with status 4, finds the dish complete and changes nothing, and the upgrade is
  // player 4's, not the viewer's.
  EXPECT_EQ(model().GetCookData(2)->food_status, CampModel::RARE);
  EXPECT_EQ(model().GetCookData(2)->have_seasoning_count, 0);
  EXPECT_FALSE(model().GetCookData(3)->is_complete_food);
  EXPECT_FALSE(model().GetCookData(1)->is_complete_food);
  // Overcooking is recorded without completing the dish, so the viewer's own upgrade after it has
  // no effect.
  EXPECT_EQ(model().GetCookData(1)->food_status, CampModel::OVERCOOK);
  picture("camp_teams");
  tap("HUD_01", "scroll_btn_point_badge");
  pass(0.5);
  picture("camp_korean");
}

// The seats' team types are set by hand, so player 3 is red and fills own, although player 2 sits
// before them.
TEST_F(CampCooking, ASpectatorSeesTheTeamsAsTheServerHasMadeThem) {
  begin(R"(room seats=4 teams=1 me=watcher mapID=157 views=0
           seat 2 _teamType=2
           seat 3 _teamType=1
           CAMP_COOK_DATA playerID=3 is_cooking=true cook_id=1
           CAMP_COOK_DATA playerID=2 is_cooking=true cook_id=2)");
  EXPECT_EQ(model().pots[CampModel::own].food_id, 1);
  EXPECT_EQ(model().pots[CampModel::other].food_id, 2);
}

// The pot is emptied before the cooking ends. The food must come back for the verdict and be
// hidden again afterwards.
TEST_F(CampCooking, AVerdictIsSeenAlsoOnceThePotIsCleared) {
  begin("room seats=2 mapID=156\nCAMP_COOK_DATA playerID=1 is_cooking=true cook_id=4 fire_power=2");
  send("CAMP_COOK_DATA playerID=1\nCAMP_COMPLETE_COOK playerID=1 cook_id=4 cook_status=2");
  EXPECT_TRUE(passUntil([this] { return shown("food", "result").alive(); }, 5));
  settle();
  EXPECT_FALSE(shown("food"));
}

TEST_F(CampCooking, AnotherWindowEndsTheAimAndTheDishIsKept) {
  begin(R"(room seats=2 mapID=156
           block 8 owner=2 grade=3
           CAMP_COMPLETE_COOK playerID=1 cook_id=4 cook_status=3
           GIVE_TURN toId=1 remainedCycle=20 diceNum=2
           PAUSE_TURN playerID=1 bIs=false
           wait 2)");
  tap("HUD_01", "scroll_btn_point_badge");
  pass(0.5);
  tap("INGAME_POPUP_CAMP", "window/main/btn_use");
  pass(1);
  ASSERT_TRUE(shown("btn_SkillCancel"));
  // Drops the requests made up to here, so that the check below concerns only what follows the
  // closing.
  requests();
  main().OnIngamePopupClose(Define::INAGEM_POPUP_CLOSE_TYPE::CLOSE);
  pass(0.5);
  EXPECT_FALSE(shown("btn_SkillCancel"));
  tapBlock(8);
  pass(0.5);
  EXPECT_THAT(requests(), testing::Not(testing::Contains(testing::HasSubstr("EAT_FOOD"))));
  EXPECT_TRUE(model().CheckHaveFood());
}

}  // namespace
