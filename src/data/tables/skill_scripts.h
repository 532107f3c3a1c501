// What a skill card does and when it may be used, at a given time.
#pragma once

#include <cstdint>
#include <vector>

struct ITEM_SKILLCARD;
struct SKILL_SCRIPT;
struct SKILL_USE_RESTRICTION;

namespace util {

std::vector<SKILL_SCRIPT> GetSkillScript(const ITEM_SKILLCARD& card, int64_t time, bool useTransform);
const std::vector<SKILL_USE_RESTRICTION>& GetSkillUseRestriction(const ITEM_SKILLCARD& card, int64_t time,
                                                                 bool useTransform);
const std::vector<SKILL_USE_RESTRICTION>& GetSkillUseRestrictionOrigin(const ITEM_SKILLCARD& card);

}  // namespace util
