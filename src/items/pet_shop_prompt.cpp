/*
 * Asks players who have none of an item whether to visit its shop; the move itself runs only as
 * the popup's OK action.
 */
#include "items/pet_shop_prompt.h"

#include "engine/broker.h"
#include "items/owned/inventory.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/ui_events.h"

bool util::offerPetShop(ItemKind itemType, std::function<void()> goShopping) {
  // One is enough to go on. True means that the question was put, not that it was answered.
  if (inventory().GetOtherItemCount(itemType, -1) >= 1) return false;
  PopupManager::ShowPopupEx({.popupType = PopupType::OKCANCEL,
                             .message = text::of("empty_item_goshop"),
                             .okAction = std::move(goShopping)});
  return true;
}

bool util::CheckOrMovePetShop(ItemKind itemType, int32_t tabType, int32_t shopMenuType) {
  return offerPetShop(itemType, [=] {
    publish(EVENT_UPDATE_PET_SHOP_TAB{static_cast<PetShopMenuTypes>(shopMenuType)});
    publish(EVENT_UPDATE_PET_TAB{tabType});
  });
}
