#include "engine/assets.h"
#include "engine/particles.h"
#include "match/buffs/effect_paths.h"
#include "match/pieces/buff_effect_control.h"
#include "match/script/test_effects.h"

namespace {

// The queue of messages waits for effects, so one that never ends would halt the match.
TEST(EffectTable, EveryEffectEndsAndItsMotesAreSeen) {
  engine::World world;
  std::vector<std::string> paths = engine::assets::list("Effect/Prefab", "xml");
  for (const char* folder : {"skill", "ingame", "map"})
    std::ranges::copy(engine::assets::list(std::string("Effect/Prefab/") + folder, "xml"),
                      std::back_inserter(paths));
  ASSERT_GT(paths.size(), 400u);

  struct Played {
    std::string path;
    engine::Pending over;
    engine::Ref<engine::Object> effect;
  };
  std::vector<Played> all;
  for (const std::string& path : paths) {
    auto& control = engine::Object::create("block").add<buffEffect_control>();
    const engine::Pending over = control.StartBuffEffect(path, 0, {.useFullPath = true});
    ASSERT_EQ(control.object().childCount(), 1u) << path;
    all.push_back({path, over, control.object().child(0)});
  }
  for (int i = 0; i < 4; ++i) world.frame(0.1);
  int seen = 0;
  for (const Played& one : all)
    if (const auto motes = one.effect->find("motes")) {
      ++seen;
      EXPECT_FALSE(one.over.done()) << one.path;
      EXPECT_TRUE(motes->get<engine::ParticleSystem>()->alive()) << one.path;
    }
  EXPECT_GT(seen, 300);
  for (int i = 0; i < 10; ++i) world.frame(0.25);
  for (const Played& one : all) {
    EXPECT_TRUE(one.over.done()) << one.path;
    EXPECT_FALSE(one.effect->active()) << one.path;
  }
}

TEST(EffectTable, HasWhatTheCausesAskFor) {
  for (const CauseRow& row : shownCauses())
    for (const CauseEffect& shown : row.effects)
      if (shown.effect != swellingBuff)
        EXPECT_TRUE(engine::assets::hasTemplate(effectPath(shown.effect))) << shown.effect;
}

using EffectFamilies = ScriptedMatch;

TEST_F(EffectFamilies, PlayOnBlocksAndLastingOnesStay) {
  begin("room seats=2");
  const char* names[] = {"Discharge_2", "RapidGrowth", "Scourge", "RentalService", "target_block",
                         "Teleport_1",  "Push_l_up",   "Barrier", "tornado_idle",  "statues"};
  for (int32_t id = 1; const char* name : names)
    stage().GetBlockEffect(id++)->StartBuffEffect(std::string("eff_skill_") + name, 0, {.bAutoClear = false});
  stage().GetCharEffect(1)->StartBuffEffect("eff_goods_CharShield");
  pass(0.4);
  picture("effect_families");
  pass(3);
  const auto goesOn = [&](int32_t id) {
    return stage().GetBlockEffect(id)->CurBuffEffect()->inChildren<engine::ParticleSystem>()->alive();
  };
  for (int32_t id = 1; id <= 9; ++id) EXPECT_EQ(goesOn(id), id >= 7) << names[id - 1];
}

}  // namespace
