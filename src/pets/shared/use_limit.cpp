#include "pets/shared/use_limit.h"

#include "data/records/define.h"
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "rules/pet_rules.h"

PetItemArg itemUseOf(const USER_PET_INFO& pet, const USER_ITEM_OTHER& item) {
  const PET_ITEM_DATA* row = tables().PetItems.find(item.iteminfo_ID);
  const bool isToy = item.itemtype == Define::ITEM_TYPE::ITEM_TYPE_PET_TOY,
             isFood = item.itemtype == Define::ITEM_TYPE::ITEM_TYPE_PET_FOOD;
  if (!row || (!isToy && !isFood)) return {.item = item, .most = 0};
  const auto needed = [](int32_t lacking, int32_t each) {
    return each > 0 ? (std::max(lacking, 0) + each - 1) / each : std::numeric_limits<int32_t>::max();
  };
  int32_t most = isToy ? ExtensionDefine::EnableToyCount(pet) : ExtensionDefine::EnableEatCount(pet);
  const int32_t lastStep = ExtensionDefine::MaxHeartStep(pet);
  if (isFood)
    most = std::min(most, needed(ExtensionDefine::MaxStamina(pet) - pet.stamina, row->recoveryStamina));
  else if (ExtensionDefine::HeartExpToStep(pet) >= lastStep - 1)
    most =
        std::min(most, needed(ExtensionDefine::HeartStepToExp(pet, lastStep) - pet.heartExp,
                              row->exclusivePetID == pet.id ? row->exclusiveHeart : row->exclusiveNoneHeart));
  return {.item = item, .most = std::max(most, 0)};
}
