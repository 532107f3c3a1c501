#include "text/grade_texts.h"

#include "text/string_manager.h"

using enum Define::ITEM_SKLL_GRADE::Type;

namespace util {

std::string ConvertCharGrade(int32_t grade) {
  static constexpr const char* labels[] = {"2", "3", "4", "5", "5G", "5P", "5D", "6", "6G", "6P", "6D"};
  return grade >= 0 && grade < std::ssize(labels) ? labels[grade] : std::to_string(grade);
}

std::string ConvertSkillMixGrade(int32_t grade) {
  switch (grade) {
    case GRADE_6_PLUS:
      return "6P";
    case GRADE_6_BLACK:
      return "BLACK";
    case GRADE_6_INFINITY:
      return "INFI";
    default:
      return std::to_string(grade);
  }
}

std::string ConvertSkillGrade(int32_t grade, int32_t edition) {
  if (edition >= 0) return strings().GetString("rate_edition_name_" + std::to_string(edition));
  switch (grade) {
    case GRADE_6_PLUS:
      return "PLUS";
    case GRADE_6_BLACK:
      return "BLACK";
    case GRADE_6_INFINITY:
      return "INFINITY";
    default:
      return std::to_string(grade);
  }
}

std::string editionText(ItemKind itemType, int32_t edition) {
  const bool isGoods = itemType == Define::ITEM_TYPE::ITEM_TYPE_GOODS;
  if (edition < 0 || (!isGoods && itemType != Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD)) return {};
  return strings().GetString((isGoods ? "Goods_Edition_" : "Skill_Edition_") + std::to_string(edition));
}

}  // namespace util
