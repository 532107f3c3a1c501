#include "match/board/block_signs.h"

#include "match/script/test_script.h"

namespace {

struct BlockSigns : ScriptedMatch {};

TEST_F(BlockSigns, BuildingsAndSignsCanBeHiddenAllAtOnce) {
  begin("room mapID=111\nblock 1 owner=1 grade=2\nblock 2 owner=2 grade=1");
  for (const bool isOn : {false, true}) {
    AllBuildingControl(stage(), isOn);
    AllBlockNameControl(stage(), isOn);
    EXPECT_EQ(shown("INGAME_OBJECT_BUILDING").alive(), isOn);
    EXPECT_EQ(shown("tile00_d_01_03").alive(), isOn);
  }
}

}  // namespace
