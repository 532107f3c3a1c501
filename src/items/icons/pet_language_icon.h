#pragma once

#include <array>
#include <cstdint>

namespace util {

// Empty for an unknown type.
inline const char* GetPetLangSpriteName(int32_t langType) {
  constexpr std::array names{"pet_lang_icon_support", "pet_lang_icon_defense", "pet_lang_icon_attack"};
  return langType >= 1 && langType <= 3 ? names[langType - 1] : "";
}

}  // namespace util
