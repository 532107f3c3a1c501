#include "maps/western/western_model.h"
#include "match/script/test_script.h"

namespace {

struct WesternTest : ScriptedMatch {};

TEST_F(WesternTest, AWeaponIsPickedUpWhenThePieceComesByOrNeverWill) {
  begin("room seats=2 mapID=152 views=0");
  const WesternModel& model = main().state<WesternModel>();
  const auto find = [this](int32_t player, int32_t block) {
    play(
        text::format("SPWAN_WESTERN_WEAPON weaponInfo[0].blockId={1} weaponInfo[0].weaponId=105\n"
                     "UPDATE_WESTERN_INFO playerID={0} currentBlockID={1} weaponInfo.id=105",
                     player, block));
  };
  find(2, 2);
  EXPECT_TRUE(model.SpawnWeapons.contains(2));
  play("MOVE_FORWARD playerID=2 step=4 fakeStep=4 causeType=-1");
  EXPECT_FALSE(model.SpawnWeapons.contains(2));
  find(1, 8);
  main().StopPlaying();  // the connection is lost
  EXPECT_FALSE(model.SpawnWeapons.contains(8));
  EXPECT_EQ(model.Bullet, 2) << "as many as its kind has";
}

}  // namespace
