// What differs from map to map and is only data. The match declares a struct beside the code that reads it,
// with the plain map's values; a theme gives its own:
//
//   const PrisonLook& look = themeTrait<PrisonLook>(main);
//   const ThemeTrait<PrisonLook> prison{{MAT_CASTLE}, {.prefix = "ingame_object_prison_monster2_"}};
//
// Traits need no view, so they also hold for a match that nobody shows.
#pragma once

#include <cstdint>
#include <initializer_list>
#include <map>
#include <stdexcept>
#include <string>

class ingame_main;

int32_t mapAbilityOf(const ingame_main& main);

template <class Trait>
struct ThemeTrait {
  ThemeTrait(std::initializer_list<int32_t> mapAbilities, const Trait& trait) {
    for (const int32_t id : mapAbilities)
      if (!all().emplace(id, trait).second)
        throw std::logic_error("a trait is given twice for the map ability " + std::to_string(id));
  }
  static std::map<int32_t, Trait>& all() {
    static std::map<int32_t, Trait> traits;
    return traits;
  }
};

template <class Trait>
const Trait& themeTrait(int32_t mapAbility) {
  static const Trait plain{};
  const auto own = ThemeTrait<Trait>::all().find(mapAbility);
  return own == ThemeTrait<Trait>::all().end() ? plain : own->second;
}
template <class Trait>
const Trait& themeTrait(const ingame_main& main) {
  return themeTrait<Trait>(mapAbilityOf(main));
}
