// What PET_LANG_INFO_EQUIP and PET_LANG_COMPARE_EQUIP are told. Without an `okAction` the language can only be
// looked at.
#pragma once

#include <cstdint>

struct PET_LANG_INFO;

struct PetLanguageArg {
  const PET_LANG_INFO* language = nullptr;
  const PET_LANG_INFO* spoken = nullptr;  // by the pet, in the place that the language would take
  int32_t petLevel = 0;
};
