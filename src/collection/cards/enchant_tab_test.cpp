#include "collection/cards/test_upgrades.h"
#include "net/messages/errors.h"

namespace {

using Error = PACKET_ERROR_CODE;

TEST_F(CardUpgrades, InksFillTheGaugeAndAnAbilityAppearsOnTheCard) {
  openTab("enchant");
  picture("enchant_empty");
  tap("btn_once_enchant");
  EXPECT_TRUE(shows("@Skill_Enchant_NoSelectCard"));
  const cards::Card card = pick("rocket");
  const int32_t before = inks();
  tap(material(9));
  const std::string price = textOf("btn_once_enchant/price/label");
  tap("btn_once_enchant");
  picture("enchant_question");
  EXPECT_TRUE(shows("Price: " + price + " Gold"));
  tap("btn_ok");
  pass(3);
  EXPECT_GT(card->enchant_exp(), 0);
  EXPECT_GT(the("progress/gauge").get<widget::ProgressBar>()->value(), 0);
  EXPECT_EQ(inks(), before - 1);
  EXPECT_EQ(popups(), 0);

  tap("btn_auto");
  pass(2);
  picture("enchant_chosen");
  EXPECT_LT(chosenMaterials(), 6u);
  tap("btn_once_enchant");
  agreeAndPass(0.7);
  picture("enchant_running");
  tap("acquire/btn_ok");
  pass(1);
  picture("enchant_done");
  const int32_t first = card->enchant_ability_id();
  EXPECT_GT(first, 0);
  EXPECT_TRUE(sees("PI_SKILL/enchant/ability/title"));
  EXPECT_TRUE(shows(text::of("Skill_Enchant_Button1", 1, 3)));

  tap("btn_effect");
  tap("btn_ok");
  tap("acquire/btn_ok");
  EXPECT_NE(card->enchant_ability_id(), first);
  EXPECT_EQ(textOf("btn_effect/price/label"), "2");
  expectBothSidesAgree();
  back();
  EXPECT_TRUE(sees("not_select_card/card"));
}

TEST_F(CardUpgrades, TheBackKeyClosesTheExplanationAndKeepsTheChosenCard) {
  openTab("enchant");
  tap(row(0));
  tap("btn_start_deck_desc");
  picture("enchant_explained");
  back();
  EXPECT_FALSE(shows("@skill_enchant_hint_gauge"));
  EXPECT_TRUE(screen().panel<GUISkillEnchant>().Selected_Card());
  EXPECT_TRUE(sees("select_card/PI_SKILL"));
  tap("btn_start_deck_desc");
  global().ChangeScene(GameGlobal::SCENE::SCENE_LOBBY);
  pass(2);
  openCards();
  EXPECT_FALSE(shows("@skill_enchant_hint_gauge")) << "it went with the visit";
}

TEST_F(CardUpgrades, ABalloonTellsThatPointsCanPayForAFirstEnchant) {
  global().ownRecords().UserMembershipInfo = memberWithPoints;
  openTab("enchant");
  const cards::Cards listed = screen()._lstSkillCard();
  listed.at(0)->_userItemSkill.enchantCount = 0;
  listed.at(1)->_userItemSkill.enchantCount = 1;
  tap(row(0));
  EXPECT_TRUE(sees("MEMBERSHIP_BALLOON_PIVOT/Balloon"));
  back();
  tap(row(1));
  EXPECT_FALSE(sees("MEMBERSHIP_BALLOON_PIVOT/Balloon"));
}

TEST_F(CardUpgrades, ANamePlateGoesAloneAndMakesAnEdition) {
  openTab("enchant");
  search("gate");
  const cards::Card card = screen()._lstSkillCard().at(0);
  drag(row(0), "not_select_card/card", 0.4);
  tap(material(0));
  tap(material(1));
  picture("enchant_naming");
  EXPECT_TRUE(shows("@material_select_one_alert"));
  tap("@ranker_craft_btn");
  tap("btn_ok");
  pass(1);
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::COMPLETE_POPUP_SKILLCARD_RANKER_NAME));
  back();
  EXPECT_TRUE(card->IsEdition());
  EXPECT_FALSE(shows("@enchant_name_tag"));
}

TEST_F(CardUpgrades, ARefusedEnchantKeepsItsMaterialsUntilOneDriesUp) {
  servers().refuse<P_CG_ENCHANT_SKILL>(Error::ERROR_ENCHANT_SKILL);
  openTab("enchant");
  pick("rocket");
  tap("btn_date");
  tap(material(0));
  tap(material(1));
  tap("img_0");
  tap("btn_once_enchant");
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(chosenMaterials(), 1u);
  EXPECT_EQ(Saved<int32_t>("_eSort").get(), 3) << "by time, downwards";
  setClock(screen().panel<GUISkillEnchantIventory>().chosen()[0].item.limittime);
  EXPECT_EQ(chosenMaterials(), 0u);
  EXPECT_EQ(textOf("btn_once_enchant/price/label"), "0");
  tap("btn_material_inventory");
  picture("enchant_all_materials");
  EXPECT_TRUE(shows("@enchant_material_expired"));
}

TEST_F(CardUpgrades, AnEnchantChangesTheCardAndUsesUpItsMaterials) {
  P_GC_ENCHANT_SKILL reply;
  reply.walletInfo = player().wallet;
  reply.userItemInfo = serversCards().back();
  reply.userItemInfo.enchant_exp = 30;
  const OtherItem& material =
      *inventory().GetOtherItemList(Define::ITEM_TYPE::ITEM_TYPE_SKILLENCHANT_MATERIAL).at(0);
  reply.userItemOther[0] = material;
  reply.userItemOther[0].value = 0;
  player().send(reply);
  pass(0.2);
  EXPECT_EQ(inventory().GetSkillCard(reply.userItemInfo.seq)->enchant_exp(), 30);
  EXPECT_EQ(inventory().GetOtherItem(reply.userItemOther[0].seq), nullptr);
}

TEST_F(CutUpgrades, AnEnchantIsNotRepeated) {
  openTab("enchant");
  pick("rocket");
  tap(material(9));
  cutAfter<P_CG_ENCHANT_SKILL>("btn_once_enchant");
}

}  // namespace
