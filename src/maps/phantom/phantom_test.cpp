#include "match/script/test_script.h"

namespace {

using PhantomCity = ScriptedMatch;

TEST_F(PhantomCity, WhatABankruptLeavesCanBeTakenAtOnce) {
  begin("room seats=4 mapID=142\nblock 5 owner=3 grade=3\nblock 8 owner=3 grade=2\nwait 1");
  play(
      "BANKRUPT playerID=3 causeType=-1 causeID=-1\nCHANGE_BLOCK_OWNER playerID=1 blockID=5 newOwnerID=1 "
      "grade=3\nGET_BLOCK playerID=1 blockID=8 grade=2\nwait 5");
  picture("taken_at_once");
  for (const int32_t id : {5, 8}) {
    const std::string name = stage().GetRegion(id)->name();
    EXPECT_EQ(block(id).Owner(), 1);
    EXPECT_TRUE(shown(name, "block_ani/building_mount/INGAME_OBJECT_BUILDING")) << name;
    EXPECT_FALSE(shown(name, "block_ani/INGAME_PHANTOM_GHOST")) << name;
  }
}

}  // namespace
