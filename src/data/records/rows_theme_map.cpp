#include "data/records/rows_theme_map.h"

#include "data/records/row_registry.h"

TABLE_ROWS(MAP_COLOR_FUL_PROB, PAPER_DATA, RUVS_DATA, COW_KING_DATA, MAP_5TH_DATA, MAGIC_CARD_DATA,
           SCHOOL_CLUB_DATA, POTION_SHOP_RECIPE, POTION_SHOP_ITEM_INFO, DICE_FUNK_HACKING_DATA,
           FAIRY_TALE_BLOCK_ABILITY_DATA, FAIRY_TALE_PICTOGROUP_SPRITE_DATA, CAMP_COOK_DATA,
           CAMP_ADDITIVE_DATA, GAME_MAP_INFO, BT_PHARAOH_CURSE_UI_INFO)

// Recipes are written like the options of skill cards, with a count in place of the buff.
std::vector<POTION_SHOP_RECIPE_DATA> recipe(std::string_view text) {
  std::vector<POTION_SHOP_RECIPE_DATA> ingredients;
  for (const SKILL_OPTION& entry : parseOptions(text)) ingredients.push_back({entry.id, entry.buffType});
  return ingredients;
}

std::string POTION_SHOP_RECIPE::ColorString() const {
  return groupId >= 1 && groupId <= 4 ? std::string(1, "RGBY"[groupId - 1]) : "";
}

std::string POTION_SHOP_RECIPE::EffectSpriteName() const {
  const std::string_view name = resource;
  const size_t first = name.find('_');
  if (first == name.npos) return "";
  return "Potion_" + ColorString() +
         std::string(name.substr(first + 1, name.find('_', first + 1) - first - 1));
}

std::string_view FAIRY_TALE_BLOCK_ABILITY_DATA::GetDescKey(int level) const {
  switch (level) {
    case 1:
      return descKeyLevel1;
    case 2:
      return descKeyLevel2;
    case 3:
      return descKeyLevel3;
    default:
      return {};
  }
}
