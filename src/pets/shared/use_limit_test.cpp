#include "pets/shared/use_limit.h"

#include "data/records/define.h"
#include "rules/pet_rules.h"
#include "testing/playing.h"

namespace {

using ITEM = Define::ITEM_TYPE;
using PetUseLimits = Playing;

TEST_F(PetUseLimits, NoMoreIsGivenThanIsOfUse) {
  USER_PET_INFO pet;
  pet.seq = 1, pet.id = 3, pet.level = 1, pet.state = Define::PET_STATE::Pet;
  USER_ITEM_OTHER food{.seq = 1, .itemtype = ITEM::ITEM_TYPE_PET_FOOD, .iteminfo_ID = 1, .value = 50};
  const auto most = [&] { return itemUseOf(pet, food).most; };
  pet.stamina = ExtensionDefine::MaxStamina(pet) - 21;
  EXPECT_EQ(most(), 2) << "an apple gives 20";
  pet.stamina = 0, pet.eatCnt = 4;
  EXPECT_EQ(most(), 1) << "one meal is left today";
  food.itemtype = ITEM::ITEM_TYPE_PET_TOY, food.iteminfo_ID = 2;
  EXPECT_EQ(most(), 5);
  pet.heartExp = 285;
  EXPECT_EQ(most(), 2) << "its heart is nearly full";
}

}  // namespace
