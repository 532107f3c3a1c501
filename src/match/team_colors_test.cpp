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

TEST_F(TeamColors, OnADarkBlockOnlyWhatIgnoresTheDarkIsBright) {
  begin("room views=0");
  engine::Object& object = engine::Object::create("part");
  const auto& sprite = object.add<engine::SpriteRenderer>();
  auto& part = object.add<ModifyColor>();
  ApplyTeamColor(object, 1, true);
  EXPECT_NE(sprite.color, part.color(1));
  part._isIgnoreDark = true;
  ApplyTeamColor(object, 1, true);
  EXPECT_EQ(sprite.color, part.color(1));
}

}  // namespace
