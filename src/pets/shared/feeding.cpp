#include "data/records/define.h"
#include "items/pet_shop_prompt.h"
#include "pets/shared/pet_manager.h"
#include "pets/shared/popup_args.h"
#include "rules/pet_rules.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

void PetManager::OnFeed(const USER_PET_INFO& pet, std::function<void()> onCallback) const {
  if (!ExtensionDefine::IsVaild(pet)) return PopupManager::ShowToastID("pet_equip_desc");
  if (ExtensionDefine::isEgg(pet)) return;
  if (ExtensionDefine::IsFoodLock(pet)) {
    if (ExtensionDefine::EnableEatCount(pet) <= 0)
      PopupManager::ShowToastID("non_pethouse_count");
    else if (pet.isTraining())
      PopupManager::ShowToastID("pet_not_in_training");
    else
      PopupManager::ShowToastID("pet_enough_stamina");
    return;
  }
  const auto goShopping = [] {
    DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON,
                                            UIDefine::DIRECT_MOVE_TYPE::PET_SHOP_FOOD);
  };
  if (util::offerPetShop(Define::ITEM_TYPE::ITEM_TYPE_PET_FOOD, goShopping)) return;
  PopupManager::ShowPopupEx({.popupType = PopupType::PET_ITEM_INVENTORY,
                             .arg = PetWarehouseArg{PetWarehouseArg::Food, pet},
                             .okAction = std::move(onCallback)});
}
