#include "match/buffs/block_attacher.h"

#include "match/buffs/test_buffs.h"

namespace {

TEST_F(Buffs, AnAttacherKeepsSortsHidesAndClearsOneEffectForEachType) {
  begin();
  auto& attacher = BlockBuffEffectAttacher::on(stage(), 1);
  const engine::Pending burst = attacher.StartBuffEffect(1, "eff_skill_Finalblow_2");
  for (const int32_t type : {1, 2, 3})
    attacher.StartBuffEffect(type, "eff_skill_Finalblow_1", {.bAutoClear = false});
  attacher.StartSubBuffEffect(2, "Effect/Prefab/skill/eff_skill_Slow", false);
  pass(2);
  ASSERT_TRUE(burst.done() && attacher.GetBuffEffectObject(1)) << "the end of the first leaves the second";
  for (const auto& [depth, index] : {std::pair{0, 2u}, {5, 0u}, {-1, 2u}}) {
    attacher.SetBuffDepth(3, depth);
    EXPECT_EQ(attacher.GetBuffEffectObject(3)->siblingIndex(), index) << depth;
  }
  EXPECT_TRUE(shown("Effect/Prefab/skill/eff_skill_Slow"));
  attacher.ShowEffectOnce(1);
  EXPECT_TRUE(attacher.GetBuffEffectObject(1)->active());
  EXPECT_FALSE(attacher.GetBuffEffectObject(2)->active() || shown("Effect/Prefab/skill/eff_skill_Slow"));
  attacher.ClearLastBuffEffect();
  EXPECT_FALSE(attacher.GetBuffEffectObject(3));
  EXPECT_TRUE(attacher.GetBuffEffectObject(1) && attacher.GetBuffEffectObject(2));
}

}  // namespace
