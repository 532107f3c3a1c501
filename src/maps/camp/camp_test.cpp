#include "maps/camp/camp_model.h"
#include "match/script/test_script.h"
#include "text/string_manager.h"

namespace {

struct CampCooking : ScriptedMatch {
  CampModel& model() const { return CampModel::of(main()); }
};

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
  EXPECT_EQ(model().GetCookData(2)->food_status, CampModel::RARE);
  EXPECT_EQ(model().GetCookData(2)->have_seasoning_count, 0);
  EXPECT_FALSE(model().GetCookData(3)->is_complete_food);
  EXPECT_FALSE(model().GetCookData(1)->is_complete_food);
  EXPECT_EQ(model().GetCookData(1)->food_status, CampModel::OVERCOOK);
  picture("camp_teams");
  tap("HUD_01", "scroll_btn_point_badge"), pass(0.5);
  picture("camp_korean");
}

}  // namespace
