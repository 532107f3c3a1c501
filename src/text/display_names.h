// Names and picture names of things on the maps, names of editions, names and texts of abilities, what pets' items
// do, and the order of a card's tooltips.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "data/records/theme_ability_id.h"

struct CHARACTER_STATS;
struct CHAR_TRANSCEND_ABILITY_INFO;
struct PET_ITEM_DATA;

namespace util {

std::string ConvertToGuardianTypeString(int32_t guardianType);  // 1 red, 2 white, 3 black, 4 blue

constexpr int32_t ToyIdToType(int32_t toyId) { return themeAbilityKind(toyId); }  // a Define::ToyType
// What follows `subString` in the name, where that is part of it.
std::string GetToySpriteName(int32_t toyType, int32_t teamType, std::string_view subString = {});

std::string editionName(std::string_view owner, std::string_view item);  // an edition bears its owner's name

std::string GetCharacterAbilityName(const CHARACTER_STATS* stats, bool isRemoveColor);
std::string describeTranscendence(const CHAR_TRANSCEND_ABILITY_INFO& ability);  // what it does

std::string petItemEffect(const PET_ITEM_DATA& item);    // what it gives a pet, in short lines
std::string describePetItem(const PET_ITEM_DATA& item);  // and what it is

// Where a UIDefine::SKILL_TOOLTIP_TYPE stands among the others; the lowest comes first.
int GetSkillCardToolTipOrderedIndex(int32_t type);

}  // namespace util
