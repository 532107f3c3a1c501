/*
 * Checks both outcomes of the prompt: an item in stock raises no question, while a missing one
 * leads, after a tap on OK, to the shop's tab and the right counter. The listeners note the events
 * that the prompt publishes.
 */
#include "items/pet_shop_prompt.h"

#include "engine/broker.h"
#include "items/owned/inventory.h"
#include "testing/playing.h"
#include "ui/ui_events.h"

namespace {

using PetShopPrompt = Playing;

TEST_F(PetShopPrompt, LeadsWhoLacksAPetsItemToItsShop) {
  constexpr int32_t shop = Define::PET_TAB_TYPES::Shop;
  // Both start with values other than the expected ones, so that only received events can satisfy
  // the checks at the end.
  int32_t tab = -1;
  auto counter = PetShopMenuTypes::Egg;
  const engine::Subscription tabs = engine::Broker::common().received<EVENT_UPDATE_PET_TAB>().listen(
                                 [&](const EVENT_UPDATE_PET_TAB& event) { tab = event.TabIndex; }),
                             counters = engine::Broker::common().received<EVENT_UPDATE_PET_SHOP_TAB>().listen(
                                 [&](const EVENT_UPDATE_PET_SHOP_TAB& event) { counter = event.TabIndex; });
  EXPECT_FALSE(util::CheckOrMovePetShop(Define::ITEM_TYPE::ITEM_TYPE_DICE_DUST, shop, 0));
  for (const OtherItem* toy : inventory().GetOtherItemList(Define::ITEM_TYPE::ITEM_TYPE_PET_TOY))
    inventory().RemoveOtherItem(toy->seq);
  EXPECT_TRUE(util::CheckOrMovePetShop(Define::ITEM_TYPE::ITEM_TYPE_PET_TOY, shop,
                                       static_cast<int32_t>(PetShopMenuTypes::Toy)));
  // Nothing is published until the player agrees.
  tap("btn_ok");
  EXPECT_EQ(tab, shop);
  EXPECT_EQ(counter, PetShopMenuTypes::Toy);
}

}  // namespace
