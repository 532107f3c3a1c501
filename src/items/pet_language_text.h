#pragma once

#include "data/records/rows_pet.h"
#include "text/text_of.h"

// What a pet does when it speaks, and the stamina that this takes.
inline std::string petLanguageText(const PET_LANG_INFO& language) {
  return text::of("pet_language_cost", text::of(language.desc.view()), language.staminaConsume);
}
