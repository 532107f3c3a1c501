#include "match/hud/pet_emoticon_panel.h"

#include "match/hud/test_hud.h"

namespace {

TEST_F(Panels, OfferWhatThePetHasLearnt) {
  begin("seat 1 petInfo.seq=7 petInfo.id=1 petEquipInfo.emojiList=99,1");
  tap("btn_pet");
  EXPECT_TRUE(shown("emo_img", "emo_btn_2"));
  EXPECT_FALSE(shown("emo_img", "emo_btn_3"));
  const auto strength = [this](const std::string& face) {
    return shown("emo_img", face)->inChildren<widget::Sprite>(true)->alpha();
  };
  EXPECT_GT(strength("emo_btn_1"), strength("emo_btn_2")) << "the second one is not learnt yet";
  picture("pet_emoticons");
  player(1).EquipInfo().petEquipInfo.emojiList = {99};
  EXPECT_TRUE(petEmojis(player(1).EquipInfo()).empty());
}

}  // namespace
