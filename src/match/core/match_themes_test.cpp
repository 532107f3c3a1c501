#include "match/core/match_themes.h"

#include <gmock/gmock.h>

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/tables/test_tables.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"

namespace {

struct MatchThemes : TablesTest {
  MatchThemes() { main._mapLogicInfo = &map; }

  MAP_LOGIC_INFO map;
  engine::World world;
  ingame_main& main = engine::Object::create("MainMessage").add<ingame_main>();
};

TEST_F(MatchThemes, WhichBuffsAreAThemesOwnTollUp) {
  struct Case {
    int32_t theme, cause, buffType;
    bool isTollUp;
  };
  for (const Case& c : {Case{0, 4028, 4, false},
                        {48, 4028, 9, true},
                        {49, -1, 4, true},
                        {49, -1, 525, false},
                        {53, -1, 525, true},
                        {41, -1, 4, false},
                        {41, 1030105, 9, true},
                        {50, 4028, 4, false}}) {
    map.mapAbilityID = c.theme;
    BUFF_INFO buff;
    buff.buffType = c.buffType;
    EXPECT_EQ(IsThemeTollUp(main, c.cause, buff), c.isTollUp)
        << c.theme << ' ' << c.cause << ' ' << c.buffType;
  }
}

}  // namespace
