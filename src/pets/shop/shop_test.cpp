#include "net/messages/shop.h"

#include "app/all_mall.h"
#include "commerce/shared/mall_rules.h"
#include "data/records/item_base.h"
#include "data/tables/test_rows.h"
#include "items/owned/inventory.h"
#include "net/messages/pets.h"
#include "pets/shared/pet_manager.h"
#include "pets/shared/popup_args.h"
#include "pets/test_pets.h"
#include "servers/owned_items.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"

namespace {

using ITEM = Define::ITEM_TYPE;

struct PetShop : PetScreen {
  void enter(const char* tab = "btn_tab_shop") { PetScreen::enter(tab); }
};

TEST_F(PetShop, AnEggIsBoughtAndHatches) {
  enter();
  pass(0.3);
  picture("pet_shop");
  const int32_t held = pets().AllPetCount();
  const int64_t gold = player().wallet.gold_value;
  tap({"btn_purchase", "3,000"});
  pass(0.3);
  picture("egg_purchase");
  tap("btn_ok");
  waitUntil([&] { return pets().AllPetCount() == held + 1; });
  pass(0.3);
  picture("egg_bought");
  EXPECT_EQ(player().wallet.gold_value, gold - 3000);
  EXPECT_TRUE(shows("4,000")) << "the next one costs more";

  const int64_t egg = player().state<servers::PetHouse>().pets.back().seq;
  servers().clock.set(servers().clock.now() + 3700);
  restart();
  enter("btn_tab_house");
  ASSERT_TRUE(pets().IsHatchingCompleted(egg));
  for (const int32_t hatched = pets().PetCount(); pets().GetPet(egg).state == Define::PET_STATE::Egg;) {
    ASSERT_LT(pets().PetCount(), hatched + 3);
    tap("Ready!");
    tap("btn_ok");
    pass(5);
  }
  picture("egg_hatched_at_home");
}

TEST_F(PetShop, EachMenuSellsItsGoods) {
  enter();
  for (const auto& [menu, goods] : {std::pair("Food", "Carrot"),
                                    {"Toys", "Frisbee"},
                                    {"Skill books", "Book of Dice"},
                                    {"Languages", "Keep off!"}}) {
    tap({"list_bg", menu});
    pass(0.3);
    picture(std::string("pet_shop_") + menu);
    EXPECT_TRUE(shows(goods));
  }
  const auto held = [] { return inventory().GetOtherItemCount(ITEM::ITEM_TYPE_PET_LANGUAGE, 1); };
  const int64_t before = held();
  tap({"btn_purchase", "25"});
  tap("btn_ok");
  pass(0.5);
  EXPECT_EQ(held(), before + 1);
}

TEST_F(PetShop, WithoutFoodTheHouseLeadsToIt) {
  std::erase_if(player().state<servers::Keepsakes>().others,
                [](const USER_ITEM_OTHER& item) { return item.itemtype == ITEM::ITEM_TYPE_PET_FOOD; });
  restart();
  enter("btn_tab_house");
  tap("btn_feeding");
  pass(0.3);
  picture("no_food");
  tap("btn_ok");
  pass(1);
  picture("food_shop");
  EXPECT_TRUE(shows("Carrot"));
}

TEST_F(PetShop, GoodsAreLookedAtBeforeTheyAreBought) {
  enter();
  tap({"btn_view", "3,000"});
  pass(0.4);
  picture("egg_info");
  back();
  pass(0.3);
  tap({"list_bg", "Languages"});
  pass(0.2);
  tap({"btn_view", "Keep off!"});
  pass(0.4);
  picture("goods_language");
  EXPECT_TRUE(canTap("nomalGroup/btn_ok"));
  EXPECT_FALSE(sees("nomalGroup/btn_change"));
}

TEST_F(PetShop, WhatNoTableKnowsTakesNoPlace) {
  enter();
  pass(0.3);
  const engine::Vec3 place = the({"btn_purchase", "3,000"}).worldPosition();
  MALL_INFO unknown;
  unknown.mallType = Define::MALL_TYPE::MALL_TYPE_PET_SHOP;
  unknown.productID = 987654;
  unknown.displayOrder = -1;
  unknown.endDate = -1;
  allMall().AddMallItem(unknown);
  tap("btn_tab_house");
  tap("btn_tab_shop");
  pass(0.3);
  EXPECT_NEAR(the({"btn_purchase", "3,000"}).worldPosition().x, place.x, 0.01);
}

TEST_F(PetShop, WhatAsksForAHigherLevelIsNotOfferedYet) {
  for (const MALL_INFO& entry : allMall()._lstMallInfo)
    if (entry.mallType == Define::MALL_TYPE::MALL_TYPE_PET_SHOP)
      if (const ALL_MALL_INFO* row = util::recommendedProduct(entry); row && row->sell_value[0] == 3000)
        edit(*row).minLevel = 99;
  enter();
  pass(0.3);
  EXPECT_FALSE(sees({"btn_purchase", "3,000"}));
}

TEST_F(PetShop, ARefusedPurchaseChangesNothing) {
  enter();
  servers().refuse<P_CG_BUY_RECOMMEND_MALL>(PACKET_ERROR_CODE::ERROR_PET_BUY_RECOMMEND_MALL);
  const int32_t held = pets().AllPetCount();
  tap({"btn_purchase", "3,000"});
  tap("btn_ok");
  pass(0.5);
  picture("egg_refused");
  EXPECT_EQ(pets().AllPetCount(), held);
  EXPECT_TRUE(canTap({"btn_purchase", "3,000"}));
}

TEST_F(PetShop, NoMoreIsChosenThanCanBePaid) {
  player().wallet.cash_value = 250;
  restart();
  int32_t chosen = 0;
  REWARD_ITEM_INFO apples;
  apples.reward_ItemType = ITEM::ITEM_TYPE_PET_FOOD;
  apples.reward_iteminfoID = 1;
  apples.reward_iteminfo_value = 1;
  open({.popupType = PopupType::PET_FEED_BUY,
        .arg = PetPurchaseArg{apples, ITEM::ITEM_TYPE_CASH, 100, [&](int32_t amount) { chosen = amount; }}});
  pass(0.3);
  type("quantity/Input", "5");
  picture("pet_amount");
  EXPECT_EQ(textOf("quantity/Input"), "2");
  tap("btn_minus");
  tap("btn_plus");
  tap("Btn/btn_ok");
  EXPECT_EQ(chosen, 2);
}

}  // namespace
