#include "items/pet_shop_prompt.h"

#include "engine/broker.h"
#include "items/owned/inventory.h"
#include "testing/playing.h"
#include "ui/ui_events.h"

namespace {

using PetShopPrompt = Playing;

TEST_F(PetShopPrompt, LeadsWhoLacksAPetsItemToItsShop) {
  int32_t tab = -1;
  const engine::Subscription heard = engine::Broker::common().received<EVENT_UPDATE_PET_TAB>().listen(
      [&](const EVENT_UPDATE_PET_TAB& event) { tab = event.TabIndex; });
  EXPECT_FALSE(util::CheckOrMovePetShop(Define::ITEM_TYPE::ITEM_TYPE_DICE_DUST, 3, 1));
  for (const OtherItem* toy : inventory().GetOtherItemList(Define::ITEM_TYPE::ITEM_TYPE_PET_TOY))
    inventory().RemoveOtherItem(toy->seq);
  EXPECT_TRUE(util::CheckOrMovePetShop(Define::ITEM_TYPE::ITEM_TYPE_PET_TOY, 3, 1));
  tap("btn_ok");
  EXPECT_EQ(tab, 3);
}

}  // namespace
