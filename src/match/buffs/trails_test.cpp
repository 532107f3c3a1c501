/*
 * Checks the timing, height, colour and reuse of trails by stopping the clock partway through
 * flights that last one second. Two rounds of the same three trails show that the second needs no
 * new objects.
 */
#include "match/buffs/trails.h"

#include "match/buffs/test_buffs.h"
#include "match/core/gold_cow.h"

namespace {

using engine::Object;

TEST_F(Buffs, TrailsFlyASecondAndAreUsedAgain) {
  begin();
  Trails& trails = Trails::of(stage());
  const Object& root = *stage()._particleEffectRoot;
  const size_t before = root.childCount();
  EXPECT_TRUE(trails.StartGoldCowTrailEffect({}, {2, 0, 0}).done()) << "the cow is at no step";
  main().state<GoldCow>().CurGoldCowStep = 2;
  for (int round = 0; round < 2; ++round) {
    const engine::Pending all = engine::whenAll({trails.StartGoldCowTrailEffect({}, {2, 0, 0}),
                                                 trails.StartGoldCowTrailEffect({}, {2, 1, 0}),
                                                 trails.StartCowkingTrailEffect({}, {0, 2, 0}, 2)});
    // Half of the second has passed, so a trail flying from x 0 to 2 should be near 1.
    pass(0.5);
    EXPECT_NEAR(shown("eff_gold_cow_trail")->worldPosition().x, 1, 0.15);
    EXPECT_LT(shown("eff_gold_cow_trail")->worldPosition().z, stage().GetRegion(0)->worldPosition().z)
        << "the start lies in front of all other blocks";
    // Now 1.2 seconds in: the trails have landed and the arrival effects are on.
    pass(0.7);
    EXPECT_TRUE(shown("eff_gold_cow_upgrade3_2") && shown("eff_cow_king_upgrade") &&
                !shown("eff_gold_cow_trail"));
    EXPECT_TRUE(passUntil([&] { return all.done(); }, 3));
    // Three trails and three arrival effects make six new children. The second round must not add
    // to them.
    EXPECT_EQ(root.childCount(), before + 6);
  }
}

TEST_F(Buffs, ACannonballFliesAndBurstsInTheColourOfItsPlayer) {
  begin();
  Trails& trails = Trails::of(stage());
  // Team 1 shoots in blue, so the red parts must stay hidden both in flight and in the burst.
  trails.StartCanonTrailEffect(*stage().GetRegion(1), *stage().GetRegion(8), 1,
                               "Effect/Prefab/eff_5th_bomb_trail", "Effect/Prefab/ingame/eff_5th_bomb");
  pass(0.5);
  EXPECT_TRUE(shown("eff_5th_bomb_trail_blue") && !shown("eff_5th_bomb_trail_red"));
  pass(0.7);
  EXPECT_TRUE(shown("BOOM", "eff_5th_bomb_blue") && !shown("eff_5th_bomb_red"));
}

}  // namespace
