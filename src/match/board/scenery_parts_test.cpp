/*
 * Taps a sign beside the board, first freely and then through a widget.
 */
#include "match/board/scenery_parts.h"

#include "engine/physics.h"
#include "match/script/test_script.h"

namespace {

using Scenery = ScriptedMatch;

TEST_F(Scenery, IsTappedOnceButNotThroughAWidget) {
  begin();
  engine::Object& sign = engine::Object::create("sign_to_tap", stage().GetRegion(4).get());
  sign.setLayer(stage().GetRegion(4)->layer());
  auto& area = sign.add<engine::BoxCollider2D>();
  int taps = 0;
  sign.add<MapInfoTouch>().Init([&taps] { ++taps; });
  tap("sign_to_tap");
  EXPECT_EQ(taps, 1);
  // The area now reaches below the widget as well, so only the check for widgets can keep the
  // count at 1.
  area.size = {1000, 1000};
  tap("bg_moneyinfo");
  EXPECT_EQ(taps, 1);
}

}  // namespace
