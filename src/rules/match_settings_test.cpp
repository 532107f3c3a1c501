/*
 * Checks that changed maps are noticed, that the maps left out survive storing, and that the auto
 * match mark belongs to one account.
 */
#include "rules/match_settings.h"

#include <gmock/gmock.h>

#include "app/game_global.h"
#include "data/tables/test_tables.h"
#include "engine/settings.h"
#include "rules/board/season_map.h"
#include "testing/log_watch.h"

using testing::ElementsAre;

namespace {

struct MatchSettings : TablesTest {};

TEST_F(MatchSettings, NewMapsAreNoticedAndTheChoiceIsKept) {
  // Map 5 is deliberately absent from `map_list`: it still counts with its id, so the sum is 3 + 4
  // + 5 = 12.
  tables.put("map_prob", "index", {"3", "5"});
  tables.put("map_list", "id | name", {"3 | park"});
  EXPECT_TRUE(util::IsExistNewMap());
  util::UpdateMapList();
  EXPECT_FALSE(util::IsExistNewMap());
  EXPECT_EQ(engine::settings::getInt("MODE_MAP_ID_SUM"), 12);
  // A stored sum that is merely different, even a smaller one, counts as new maps.
  engine::settings::setInt("MODE_MAP_ID_SUM", 11);  // that of other maps
  EXPECT_TRUE(util::IsExistNewMap());
  EXPECT_EQ(util::GetSeasonMapId(), 5);

  util::SaveMapList(std::array{3, 9});
  EXPECT_THAT(util::GetSaveMapList(), ElementsAre(3, 9));
  for (const char* broken : {"[3,", "{}", "[3,\"x\"]"}) {
    engine::settings::setText("MATCH_MODE_MAP_LIST", broken);
    expectError("choice of maps");
    EXPECT_THAT(util::GetSaveMapList(), ElementsAre()) << broken;
  }
}

TEST_F(MatchSettings, EachAccountDismissesTheMarkOfAutomaticMatchesForItself) {
  global().ownRecords().account_Seq = 1;
  util::SetAutoMatchOptionNotify(false);
  EXPECT_FALSE(util::IsAutoMatchOptionNotify());
  // The second account never dismissed the mark, so the first one's choice must not reach it.
  global().ownRecords().account_Seq = 2;
  EXPECT_TRUE(util::IsAutoMatchOptionNotify());
}

}  // namespace
