#include "text/grade_texts.h"

#include "text/string_manager.h"

namespace util {

std::string ConvertCharGrade(int32_t grade) {
  static constexpr const char* labels[] = {"2", "3", "4", "5", "5G", "5P", "5D", "6", "6G", "6P", "6D"};
  return grade >= 0 && grade < std::ssize(labels) ? labels[grade] : std::to_string(grade);
}

std::string ConvertSkillMixGrade(int32_t grade) {
  return grade == 7 ? "6P" : grade == 8 ? "BLACK" : grade == 9 ? "INFI" : std::to_string(grade);
}

std::string ConvertSkillGrade(int32_t grade, int32_t edition) {
  if (edition >= 0) return strings().GetString("rate_edition_name_" + std::to_string(edition));
  return grade == 7 ? "PLUS" : grade == 8 ? "BLACK" : grade == 9 ? "INFINITY" : std::to_string(grade);
}

}  // namespace util
