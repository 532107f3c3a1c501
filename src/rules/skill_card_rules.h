// What a skill card does and when it may be used, at a given time, and the labels of grades.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

struct ITEM_SKILLCARD;
struct SKILL_SCRIPT;
struct SKILL_USE_RESTRICTION;

namespace util {

// Holograms count as of now, in a match as of its start.
int64_t GetHologramLimitTime();
bool IsCheckSkillCardTimeLimit();  // whether cards can expire in this kind of match

std::vector<SKILL_SCRIPT> GetSkillScript(const ITEM_SKILLCARD& card, int64_t time, bool useTransform);
const std::vector<SKILL_USE_RESTRICTION>& GetSkillUseRestriction(const ITEM_SKILLCARD& card, int64_t time,
                                                                 bool useTransform);
const std::vector<SKILL_USE_RESTRICTION>& GetSkillUseRestrictionOrigin(const ITEM_SKILLCARD& card);

std::string ConvertCharGrade(int32_t grade);                    // "5G"
std::string ConvertSkillMixGrade(int32_t grade);                // "6P"
std::string ConvertSkillGrade(int32_t grade, int32_t edition);  // an edition below 0 is none

}  // namespace util
