/*
 * Plays one scenario on four maps to check what happens to things on blocks when the match is
 * resumed from a snapshot. Each parameter gives a map, the message that lays a thing on a block
 * and the part of the stage that shows it. The fixture turns the message into script lines and
 * then looks for that part on the board.
 */
#include "match/board/stage_parts.h"
#include "match/script/test_script.h"
#include "text/format.h"

namespace {

struct Thing {
  const char *map, *message, *part;  // {0} is its block
};

struct ToldAnew : ScriptedMatch, testing::WithParamInterface<Thing> {
  std::string lays(int32_t blockId) const { return text::format(GetParam().message, blockId) + '\n'; }
  // What is told goes between the snapshot and the turn, because dropUntold gathers blocks until
  // GIVE_TURN and only then decides what to drop.
  void comeBack(const std::string& told, int32_t round) {
    play(text::format("snapshot\n{0}GIVE_TURN playerID=2 toId=1 remainedCycle={1}\nwait 2", told, round));
  }
  // A part scaled down to nothing counts as gone, even while its object is still active.
  bool lies(int32_t blockId) const {
    const auto thing = partOfBlock(stage(), blockId, GetParam().part);
    return thing && thing->activeInHierarchy() && thing->worldScale().x > 0;
  }
};

TEST_P(ToldAnew, TakesThePlaceOfWhatWasKnown) {
  begin(std::string("room seats=2 mapID=") + GetParam().map);
  play(lays(4) + lays(8) + "GIVE_TURN toId=1 remainedCycle=20\nwait 2");
  comeBack(lays(10), 19);
  EXPECT_TRUE(lies(4) && lies(8)) << "this server tells nothing anew, and somebody has just laid a third";
  comeBack(lays(8), 9);
  EXPECT_TRUE(!lies(4) && lies(8));
}
INSTANTIATE_TEST_SUITE_P(
    Each, ToldAnew,
    testing::Values(Thing{"119",
                          "CANDY_TIME _candyTimeBuffBlockId={0},-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,"
                          "-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1",
                          "eff_candyTime"},
                    Thing{"150",
                          "INSTALL_TOY toyInfo._id=120 toyInfo._teamType=1 toyInfo._installBlockId={0} "
                          "toyInfo._installPlayerId=2 toyInfo._remainTurn=3",
                          "block_ani/eff_toy_ingame"},
                    Thing{"152", "SPWAN_WESTERN_WEAPON weaponInfo[0].weaponId=104 weaponInfo[0].blockId={0}",
                          "block_ani/INGAME_WESTERN_WEAPON_OBJECT"},
                    Thing{"154", "SPWAN_WARP playerID=2 block_id={0}",
                          "block_ani/eff_starwars_portal/main"}));

}  // namespace
