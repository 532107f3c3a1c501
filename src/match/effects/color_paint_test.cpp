#include "match/effects/color_paint.h"

#include "data/records/effect_types.h"
#include "match/local/test_match.h"
#include "net/messages/match_buffs.h"
#include "ui/prefab_instance.h"

namespace {

TEST_F(DrawnMatch, WhatIsPaintedShowsItsPaint) {
  auto& place = *stage->GetRegion(1)->find("block_ani/PI_Paint");
  ASSERT_FALSE(place.active());
  P_GC_ADD_BUFF_TO_BLOCK painted;
  painted.blockID = 1;
  painted.buffType = BUFF_TYPE::BFT_MONOPOLY_COLORFUL;
  painted.triggerPlayerID = match()->_players[0]->PlayerID();
  receive(painted, painted.triggerPlayerID);
  pass(2);
  ASSERT_TRUE(place.active());
  EXPECT_TRUE(place.get<PrefabInstance>()->Instance()->active());
}

}  // namespace
