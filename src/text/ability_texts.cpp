#include "text/ability_texts.h"

#include "data/records/card_stars.h"
#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_goods.h"
#include "data/records/stars_of_grade.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "engine/text_parts.h"

using ITEM_TYPE = Define::ITEM_TYPE;

std::string AbilityTexts::GetStarString(ItemKind itemType, int32_t grade, bool isShort) const {
  const auto stars = [this](int32_t count) { return GetSpecialString("s2987", count); };
  switch (itemType) {
    case ITEM_TYPE::ITEM_TYPE_CHARACTER: {
      // The grades are two to five stars, then five stars in gold, platinum and diamond, then six stars:
      // plain and in the same metals.
      if (grade <= 3) return stars(starsOfGrade(grade));
      static constexpr std::string_view letters[] = {"G", "P", "D"}, words[] = {"s2989", "s2990", "s2991"};
      const int32_t metal = grade < 7 ? grade - 4 : grade - 8;
      std::string text = stars(grade < 7 ? 5 : 6);
      if (metal < 0 || metal > 2) return text;
      return text + (isShort ? std::string(letters[metal]) : GetString(words[metal]));
    }
    case ITEM_TYPE::ITEM_TYPE_DICE:
    case ITEM_TYPE::ITEM_TYPE_LANDMARK:
      return stars(grade);
    case ITEM_TYPE::ITEM_TYPE_SKILLCARD: {
      static constexpr std::string_view words[] = {"SKILLCARD_PLUS", "SKILLCARD_BLACK", "SKILLCARD_Infinity"};
      const std::string text = stars(starsOfCard(grade));
      using enum Define::ITEM_SKLL_GRADE::Type;
      const bool hasWord = grade >= GRADE_6_PLUS && grade <= GRADE_6_INFINITY;
      return isShort && hasWord ? text + ' ' + GetString(words[grade - GRADE_6_PLUS]) : text;
    }
    case ITEM_TYPE::ITEM_TYPE_GOODS:
      return stars(starsOfGrade(grade));
    default:
      return {};
  }
}

std::string AbilityTexts::GetCharacterTitleDesc(int32_t titleID) const {
  const auto* title = tables().GetCharacterTitleInfo(titleID);
  if (!title) return {};
  if (title->goodsID == -1) {
    text::Value values[3];
    for (size_t i = 0; i < std::size(values); ++i) {
      const TITLE_ABILILTY_INFO& ability = title->titleAbilityInfo[i];
      if (ability.abilityValue >= 1)
        values[i] = ability.abilityValue;
      else if (ability.sysbuffValue >= 1)
        values[i] = ability.sysbuffValue;
    }
    return GetSpecialString2(title->descStrID, {values[0], values[1], values[2]});
  }
  const ITEM_GOODS* goods = tables()._itemGoodsMap.find(title->goodsID);
  if (!goods) {
    engine::logError("GetCharacterTitleDesc null " + std::to_string(title->goodsID));
    return {};
  }
  const auto pieces = engine::filledParts(goods->rate[0], ",");
  const std::string text = GetString(title->descStrID);
  return text::fill(text, std::vector<text::Value>(pieces.begin(), pieces.end())).value_or(text);
}

std::string AbilityTexts::GetAbilityName(int32_t abilityType) const {
  return GetString("ability_name_" + std::to_string(abilityType));
}

std::string AbilityTexts::GetAbilityDesc(int32_t abilityType, bool isValidKey) const {
  const std::string key = "ability_desc_" + std::to_string(abilityType);
  return isValidKey && !IsStringKeyValid(key) ? "" : GetString(key);
}

std::string AbilityTexts::AbilityCmp(int32_t abilityNum) {
  if (abilityNum == 0) return "(0)";
  return text::format(abilityNum > 0 ? "(↑{0})" : "(↓{0})", std::abs(int64_t{abilityNum}));
}
