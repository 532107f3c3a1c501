#include "collection/cards/test_upgrades.h"
#include "data/tables/data_manager.h"
#include "net/messages/errors.h"

namespace {

using enum SKILL_STATE;
using enum Define::ITEM_TYPE::Type;
using Error = PACKET_ERROR_CODE;
using MaterialSale = CardUpgrades;

TEST_F(MaterialSale, ManyMaterialsAreSoldTenAtATime) {
  openTab("mix");
  scrollTo("pivot_skill_mix/ScrollView", "@mix_btn_material_sell");
  tap("@mix_btn_material_sell");
  const int32_t before = inks();
  for (int i = 0; i < 13; ++i) tap(material(0));
  picture("material_sale");
  servers().refuse<P_CG_SELL_SKILL_ENCHANT_MATERIAL>(Error::ERROR_SELL_SKILL_ENCHANT_MATERIAL);
  tap("btn_sell");
  tap("btn_ok");
  waitFor("@ERROR_SELL_SKILL_ENCHANT_MATERIAL");
  servers().restore();
  EXPECT_EQ(inks(), before);
  tap("btn_sell");
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(servers().heard<P_CG_SELL_SKILL_ENCHANT_MATERIAL>().size(), 3u);
  EXPECT_EQ(inks(), before - 13);
  expectBothSidesAgree();
  back();
  scrollTo("pivot_skill_mix/ScrollView", "@mix_btn_sell");
  tap("@mix_btn_sell");
  EXPECT_EQ(screen().GetState(), SELL);
}

TEST_F(MaterialSale, AMaterialThatDriesUpDoesNotSpoilTheSaleOfAnother) {
  const int32_t redInk = 3;
  auto& ink = edit(*tables().GetSkillEnchantMaterial(redInk));
  ink.rewardItemInfo.reward_ItemType = ITEM_TYPE_SKILLENCHANT_TICKET;
  ink.rewardItemInfo.reward_iteminfoID = 1;
  openTab("mix");
  scrollTo("pivot_skill_mix/ScrollView", "@mix_btn_material_sell");
  tap("@mix_btn_material_sell");
  const auto listed = [this](int index) { return material(index)->get<EnchantMaterialInfo>()->item(); };
  const MaterialInfo oldest = listed(0), third = listed(2);
  tap(material(2));
  tap(material(2));
  EXPECT_FALSE(shows("@enchant_ink"));
  tap(the("pivot_skill_mix").inChildren<UIGridReuse>()->GetRowObjectByIndex(0));
  EXPECT_EQ(listed(0), third);

  servers().delay<P_CG_SELL_SKILL_ENCHANT_MATERIAL>(3);
  const int32_t before = inks();
  tap("btn_sell");
  tap("btn_ok");
  setClock(oldest.item.limittime);
  waitFor(text::of("sk_mat_resell_alert_2"));
  EXPECT_EQ(inks(), before - 1);
}

}  // namespace
