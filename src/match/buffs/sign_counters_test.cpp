#include "match/buffs/sign_counters.h"

#include "engine/sprite_renderer.h"
#include "match/buffs/test_buffs.h"

namespace {

using enum BUFF_TYPE::Type;

TEST_F(Buffs, SignsAndHeartsAreCounted) {
  begin(
      "block 1 owner=2 grade=2\nADD_BUFF_TO_BLOCK blockID=1 buffType=555 buffValue=2.7 turnCount=-1 "
      "causeType=1555\n"
      "ADD_BUFF_TO_BLOCK blockID=2 buffType=580 buffValue=4 turnCount=-1 causeType=-1");
  const auto pose = [&](const char* counter, const char* path) {
    return shown(counter, path)->get<engine::SpriteRenderer>()->pose;
  };
  const char *signs = IngameAlertSignBuffCountSpriteCtrl::PREFAB_NAME,
             *hearts = IngameAlertHeartSignBuffCountSpriteCtrl::PREFAB_NAME;
  ASSERT_TRUE(shown(signs, "normal") && shown(hearts) && shown("eff_skill_heart_sign_buff"));
  EXPECT_EQ(pose(signs, "normal/number"), 2);
  pass(2);
  picture("counters");
  play("MODIFY_BUFF_FROM_BLOCK blockID=2 buffType=580 buffValue=4 turnCount=-1 causeType=-1");
  EXPECT_EQ(pose(hearts, "sign/number"), 4);
  EXPECT_FALSE(shown("eff_skill_heart_sign_buff")) << "the count is as it was";
  play("MODIFY_BUFF_FROM_BLOCK blockID=1 buffType=555 buffValue=0 turnCount=-1 causeType=-1\n" +
       remove(2, BFT_HEART_SIGN));
  EXPECT_FALSE(shown(signs) || shown(hearts));
}

}  // namespace
