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

}  // namespace
