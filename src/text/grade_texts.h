// The short labels of grades, and the names of editions.
#pragma once

#include <cstdint>
#include <string>

#include "data/records/kinds.h"

namespace util {

std::string ConvertCharGrade(int32_t grade);                    // "5G"
std::string ConvertSkillMixGrade(int32_t grade);                // "6P"
std::string ConvertSkillGrade(int32_t grade, int32_t edition);  // an edition below 0 is none
// "1st Edition"; empty for none. Only skill cards and equipment have editions.
std::string editionText(ItemKind itemType, int32_t edition);

}  // namespace util
