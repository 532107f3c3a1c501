#include "text/display_names.h"

#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_character_upgrade.h"
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "widgets/label.h"

namespace util {

std::string ConvertToGuardianTypeString(int32_t guardianType) {
  constexpr const char* keys[] = {"map_red_bird_1", "map_white_tiger_1", "map_black_tortoise_1",
                                  "map_blue_dragon_1"};
  if (guardianType < 1 || guardianType > std::ssize(keys)) return {};
  return strings().GetString(keys[guardianType - 1]);
}

std::string GetToySpriteName(int32_t toyType, int32_t teamType, std::string_view subString) {
  using enum Define::ToyType::Type;
  using enum Define::TEAM_TYPE::Type;
  constexpr std::pair<int32_t, const char*> toys[] = {
      {BALLOON, "icon_toy_ballon_"}, {DOLL, "icon_toy_doll_"},      {LEGO, "icon_toy_lego_"},
      {CAR, "icon_toy_car_"},        {DINOSAURE, "icon_toy_dino_"}, {SLIME, "icon_toy_spintop_"},
      {ROBOT, "icon_toy_robot_"}};
  std::string name = toyType == MESS ? "icon_toy_mess" : "";
  for (const auto& [type, stem] : toys) {
    if (type != toyType) continue;
    name = stem;
    if (teamType == TEAM_RED) name += "red";
    if (teamType == TEAM_BLUE) name += "blue";
  }
  const size_t found = name.find(subString);
  return found == name.npos ? name : name.substr(found + subString.size());
}

std::string editionName(std::string_view owner, std::string_view item) {
  return text::format("{0} {1}", owner, item);
}

std::string GetCharacterAbilityName(const CHARACTER_STATS* stats, bool isRemoveColor) {
  if (stats == nullptr) return {};
  std::string name = strings().GetAbilityName(stats->abilityType);
  if (stats->abilityType == Define::ABILITY_TYPE::ABILITY_LP_POINT_INCREASE_MAP)
    name = text::format(name, strings().GetStringMap(stats->abilityTypeValue));
  return isRemoveColor ? widget::stripMarkup(name) : name;
}

std::string describeTranscendence(const CHAR_TRANSCEND_ABILITY_INFO& ability) {
  return text::of(ability.desc.view(), ability.abilityValue1, ability.abilityValue2, ability.abilityValue3);
}

std::string petItemEffect(const PET_ITEM_DATA& item) {
  if (const int32_t taught = std::max(item.baseAbilityType, item.extendAbilityType); taught > 0) {
    std::vector<int64_t> values;  // one for each level of the pet
    for (const PET_ABILITY_DATA& row : tables().PetAbilities)
      if (row.abilityID == taught) values.push_back(row.abilityValue);
    if (values.empty()) return {};
    const auto [least, most] = std::ranges::minmax(values);
    return text::of("pet_book_effect", least, most);
  }
  if (item.recoveryStamina > 0) return text::of("pet_food_effect", item.recoveryStamina, item.addExp);
  if (item.exclusiveNoneHeart <= 0) return {};
  const PET_DATA* favourite = tables().PetDatas.find(item.exclusivePetID);
  if (!favourite) return text::of("pet_toy_effect", item.exclusiveNoneHeart);
  return text::of("pet_toy_effect_most", item.exclusiveNoneHeart, item.exclusiveHeart,
                  text::of(favourite->baseName.view()));
}

std::string describePetItem(const PET_ITEM_DATA& item) {
  const std::string effect = petItemEffect(item);
  return text::of(item.desc.view()) + (effect.empty() ? "" : '\n' + effect);
}

int GetSkillCardToolTipOrderedIndex(int32_t type) {
  using enum UIDefine::SKILL_TOOLTIP_TYPE::Type;
  constexpr std::pair<int32_t, int> places[] = {
      {TRANSFORM, 1},     {TREM, 2},         {ILLUSION, 3},      {TURN, 4},      {HOLOGRAM, 5},
      {DECREASEGOODS, 6}, {INSTALLATION, 7}, {OPTION, 8},        {IMPIRNT, 9},   {BLACK, 10},
      {TRANSCEND, 10},    {INFINITY_, 11},   {SUBSCRIPTION, 12}, {RESEARCH, 13}, {MASTERY, 14}};
  for (const auto& [tooltip, place] : places)
    if (tooltip == type) return place;
  return 0;
}

}  // namespace util
