#include "match/local/test_match.h"
#include "ui/find.h"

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

}  // namespace
