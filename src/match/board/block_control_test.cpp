#include "data/records/effect_types.h"
#include "match/board/stage_parts.h"
#include "match/local/test_match.h"
#include "match/pieces/ingame_character.h"
#include "match/script/test_script.h"
#include "ui/find.h"
#include "widgets/sprite.h"

namespace {

struct Buildings : DrawnMatch {};

TEST_F(Buildings, AGhostBecomesSomebodysHouseAgain) {
  BoardBlock& city = *match()->GetBlock(1);
  const auto shows = [&](std::string_view part) {
    const auto building = util::FindChildRecursive(*stage->GetRegion(1), "INGAME_OBJECT_BUILDING");
    const auto found = building ? building->find(part) : nullptr;
    return found && found->activeInHierarchy();
  };
  city.SetOwnerAndGrade(match()->_players[0]->PlayerID(), 2, false, -1);
  pass(3);
  city.Abandon();
  pass(1);
  EXPECT_TRUE(shows("level_2/ghost"));
  EXPECT_TRUE(shows("eff_ghost_start_looping"));
  city.SetOwnerAndGrade(match()->_players[1]->PlayerID(), 1, false, -1);
  pass(0.1);
  EXPECT_TRUE(shows("level_2/ghost")) << "it wakes before it changes";
  pass(0.5);
  EXPECT_TRUE(shows("level_1"));
  EXPECT_FALSE(shows("level_1/ghost"));
  EXPECT_FALSE(shows("eff_ghost_start_looping"));
}

struct BuildingsOnTheBoard : ScriptedMatch {
  bool buildingShows(int32_t blockId, std::string_view part) const {
    const auto building = util::FindChildRecursive(*stage().GetRegion(blockId), "INGAME_OBJECT_BUILDING");
    const auto found = building ? building->find(part) : nullptr;
    return found && found->activeInHierarchy() && building->scale().y > 0.5f;
  }
};

TEST_F(BuildingsOnTheBoard, WhoPassesTheStartSaysWhoseCitiesGrow) {
  begin("seat 2 _currentBlockId=22\nGIVE_TURN toId=2 remainedCycle=9");
  send("PASS_START playerID=2 blockId=0\nMOVE_FORWARD playerID=2 step=3 fakeStep=3 causeType=-1");
  const auto mark = [this] { return shown("INGAME_STATUS_ALERT_PASS_START", "owner"); };
  ASSERT_TRUE(passUntil([&] { return mark().alive(); }));
  pass(0.5);
  picture("start_passed");
  EXPECT_EQ(mark()->get<widget::Sprite>()->name(), "owner_blue");
}

TEST_F(BuildingsOnTheBoard, ABankruptsHousesAreGhostsAlsoWhenShownAnew) {
  begin(
      "room seats=4 teams=1 me=2\nseat 1 _playMoney=0 _currentBlockId=8\nblock 1 owner=1 grade=2\n"
      "block 2 owner=1 grade=3\nblock 3 owner=1 grade=3\nblock 9 owner=2 grade=3\nblock 15 owner=2 grade=3\n"
      "block 8 owner=3 grade=2\nGIVE_TURN toId=1 remainedCycle=9");
  pass(1);
  picture("team_before_bankruptcy");
  play("BANKRUPT playerID=1\nwait 1");
  picture("team_bankruptcy");
  for (const char* step : {"wait 2", "anew"}) {
    play(step);
    EXPECT_TRUE(buildingShows(1, "level_2/ghost")) << step;
    EXPECT_TRUE(buildingShows(3, "level_3/ghost")) << "the resort, " << step;
    EXPECT_TRUE(buildingShows(8, "level_2")) << step;
    EXPECT_FALSE(buildingShows(8, "level_2/ghost")) << step;
  }
  picture("team_bankruptcy_anew");
  play("CHANGE_BLOCK_OWNER playerID=2 blockID=1 newOwnerID=2 grade=2 causeType=-1\nwait 1");
  EXPECT_TRUE(buildingShows(1, "level_2"));
  EXPECT_FALSE(buildingShows(1, "level_2/ghost"));
}

TEST_F(BuildingsOnTheBoard, ACityThatIsLostWhileItRisesLeavesNoGround) {
  begin("room seats=2\nmap mapAbilityID=" + std::to_string(MAP_ABILITY_TYPE::MAT_PHANTOM));
  play(
      "GET_BLOCK playerID=2 blockID=1 grade=1\nwait 0.1\n"
      "PHANTOM_START buffType=605 phantomGrades=0,1 phantomMultiply=1,1\nwait 4");
  EXPECT_EQ(block(1).Grade(), 1);
  const auto pad = partOfBlock(stage(), 1, "block_ani/ground/pad");
  ASSERT_TRUE(pad);
  EXPECT_FALSE(pad->activeInHierarchy() && pad->worldScale().y > 0.05f);
}

TEST_F(BuildingsOnTheBoard, AResortGrowsWithAVisitOnlyWhenThePieceIsThere) {
  begin("room seats=2\nmap useKeepGradeResort=1\nblock 3 owner=2 grade=1");
  send("MOVE_TO_BLOCK playerID=1 blockID=3 causeType=-1");
  ASSERT_TRUE(passUntil([this] { return block(3).Grade() == 2; }));
  EXPECT_EQ(stage().GetIngameCharacter(1)->CurrentBlock, 3);
}

TEST_F(BuildingsOnTheBoard, ATeamWithAllResortsOfThePiratesSeesTheLastTreasure) {
  begin("room seats=4 mapID=101 playType=" +
        std::to_string(int{Define::PLAY_TYPE::PLAY_TYPE_GRADE_TEAM_4_PRO}));
  for (const auto& [id, player] : {std::pair{3, 1}, {9, 2}, {15, 1}, {21, 2}})
    play("GET_BLOCK playerID=" + std::to_string(player) + " grade=" + std::to_string((id + 3) / 6) +
         " blockID=" + std::to_string(id) + "\nwait 1");
  pass(2);
  picture("pirates_last_treasure");
  for (const int32_t id : {3, 9, 15, 21}) {
    EXPECT_EQ(block(id).Grade(), 4);
    const auto resort = stage().GetRegion(id);
    EXPECT_TRUE(resort->findDeep("level_4")->activeInHierarchy());
    EXPECT_TRUE(resort->findDeep("eff_treasure_2")->activeInHierarchy());
  }
}

}  // namespace
