#include "match/team_colors.h"

#include "engine/assets.h"
#include "engine/sprite_renderer.h"
#include "match/script/test_script.h"

namespace {

struct TeamColors : ScriptedMatch {};

TEST_F(TeamColors, OutsideAMatchAPieceTakesTheColourOfASinglePlayer) {
  begin("room seats=4 teams=1 views=0");
  const auto cursor = engine::assets::instantiate("Prefab/INGAME_CURSOR_TURN");
  const auto arrow = cursor->inChildren<engine::SpriteRenderer>(true);
  ASSERT_NE(arrow->color, ModifyColor()._colors[1]);
  for (const int32_t index : {1, 4, -1}) {  // the last two name no colour, and change nothing
    util::SetSDCharacterColor(cursor, index);
    EXPECT_EQ(arrow->color, ModifyColor()._colors[1]);
  }
  util::SetSDCharacterColor({}, 0);  // a piece that has gone meanwhile
}

}  // namespace
