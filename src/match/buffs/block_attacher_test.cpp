#include "match/buffs/block_attacher.h"

#include "match/buffs/test_buffs.h"

namespace {

TEST_F(Buffs, AnAttacherKeepsOneEffectForEachType) {
  begin();
  auto& attacher = BlockBuffEffectAttacher::on(stage(), 1);
  const engine::Pending burst = attacher.StartBuffEffect(1, "eff_skill_Finalblow_2");
  for (const int32_t type : {1, 2, 3})
    attacher.StartBuffEffect(type, "eff_skill_Finalblow_1", {.bAutoClear = false});
  pass(2);
  ASSERT_TRUE(burst.done() && attacher.GetBuffEffectObject(1)) << "the end of the first leaves the second";
  attacher.ClearBuffEffect(3);
  EXPECT_FALSE(attacher.GetBuffEffectObject(3));
  EXPECT_TRUE(attacher.GetBuffEffectObject(1) && attacher.GetBuffEffectObject(2));
}

}  // namespace
