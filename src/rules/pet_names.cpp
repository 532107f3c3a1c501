/*
 * Finds a pet's name, picture and stats. An egg and a hatched pet share the `id` field, but it
 * points into different tables, so each lookup asks `isEgg` first.
 */
#include "rules/pet_names.h"

#include "data/records/define.h"
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "engine/text_parts.h"
#include "rules/pet_rules.h"
#include "text/icon_texts.h"
#include "text/text_of.h"

bool hasNickname(const USER_PET_INFO& pet) { return !engine::trimmed(pet.petName.str()).empty(); }

std::string petNameOf(const USER_PET_INFO& pet) {
  // An egg never shows a nickname, even if one is set; an id without a row gives an empty name.
  if (ExtensionDefine::isEgg(pet)) {
    const PET_EGG_DATA* egg = tables().PetEggDatas.find(pet.id);
    return egg ? text::of(egg->name.view()) : std::string();
  }
  // Blanks are trimmed only for the test; the nickname is returned as it was typed.
  if (hasNickname(pet)) return pet.petName.str();
  const PET_DATA* kind = tables().PetDatas.find(pet.id);
  return kind ? text::of(kind->baseName.view()) : std::string();
}

std::string petPictureOf(const USER_PET_INFO& pet) {
  using enum Define::ITEM_TYPE::Type;
  return IconTexts::GetTextureNameFromItemType(
      ExtensionDefine::isEgg(pet) ? ITEM_TYPE_PET_EGG : ITEM_TYPE_PET, pet.id);
}

std::array<PetStat, 3> petStatsOf(const USER_PET_INFO& pet) {
  return {{{"health_name", pet.health}, {"agil_name", pet.agility}, {"inteli_name", pet.inteligence}}};
}
