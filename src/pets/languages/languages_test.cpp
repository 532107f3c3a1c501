#include "net/messages/pets.h"
#include "pets/test_pets.h"

namespace {

struct PetLanguages : PetScreen {
  void enter() { PetScreen::enter("btn_tab_lang"); }
};

TEST_F(PetLanguages, APetLearnsWhatItIsOldEnoughFor) {
  enter();
  picture("languages");
  tap("Puppy");
  pass(0.5);
  picture("language_pet");
  EXPECT_TRUE(shows("Lv.5")) << "it is too young to attack";
  tap("Grrr!");
  pass(0.3);
  tap("btn_change");
  waitFor("too young");
  picture("language_too_young");
  tap("btn_cancel");
  tap("Keep off!");
  pass(0.3);
  picture("language_info");
  tap("btn_change");
  pass(0.3);
  picture("language_learnt");
  EXPECT_EQ(owned(puppy).onTriggerAbilityIds[1], 2);
  for (const auto& label : the("right_lang").allInChildren<widget::Label>())
    EXPECT_NE(label->text(), "Keep off!") << "it was the only one";
  tap("slots/defence/bg/frame");
  pass(0.2);
  picture("language_tip");
  tap("left_stat_skill_info/btn_close");
  waitFor("Choose a pet to teach");
}

TEST_F(PetLanguages, AnotherOneTakesThePlaceOfTheFirstOnlyWhenThatIsWanted) {
  enter();
  tap("Hedgehog");
  pass(0.3);
  const auto& spoken = owned(hedgehog).onTriggerAbilityIds;
  ASSERT_EQ(spoken[0], 1);
  tap("@pet_call");
  pass(0.3);
  tap("Anchor/btn_change");
  EXPECT_TRUE(shows("@toast_skillbook_ability"));
  picture("language_known");
  tap("Btn/btn_cancel");
  tap("Anchor/btn_cancel");
  tap("Run, run!");
  pass(0.3);
  picture("language_compare");
  tap("Anchor/btn_change");
  pass(0.3);
  picture("language_ask");
  tap("Btn/btn_cancel");
  pass(0.3);
  EXPECT_TRUE(servers().heard<P_CG_EQUIP_PET_LANG>().empty());
  tap("Anchor/btn_change");
  tap("Btn/btn_ok");
  pass(0.4);
  ASSERT_EQ(servers().heard<P_CG_EQUIP_PET_LANG>().size(), 1u);
  EXPECT_EQ(servers().heard<P_CG_EQUIP_PET_LANG>()[0].slotIdx, 0);
  EXPECT_EQ(textOf("slots/support/icon/ItemName"), "Run, run!");
}

TEST_F(PetLanguages, TheirGuideOpensAndCloses) {
  enter();
  tap("lang/left_stat_skill_info/btn_guide");
  pass(0.3);
  picture("language_guide");
  EXPECT_TRUE(sees("COMMON_POPUP_PET_LANG_GUIDE"));
  back();
  pass(0.3);
  EXPECT_EQ(popups(), 0);
}

}  // namespace
