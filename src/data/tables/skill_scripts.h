// What a skill card does and when it may be used, at a given time.
#pragma once

#include <cstdint>
#include <vector>

struct ITEM_SKILLCARD;
struct ITEM_SKILLCARD_TIME_LIMIT;
struct SKILL_SCRIPT;
struct SKILL_USE_RESTRICTION;

namespace util {

std::vector<SKILL_SCRIPT> GetSkillScript(const ITEM_SKILLCARD& card, int64_t time, bool useTransform);
const std::vector<SKILL_USE_RESTRICTION>& GetSkillUseRestriction(const ITEM_SKILLCARD& card, int64_t time,
                                                                 bool useTransform);
// What a card does once its owner's time for it is over; null before that, and where cards don't expire.
const ITEM_SKILLCARD_TIME_LIMIT* expiredCard(int32_t cardId, int64_t termTimeLimit);
const std::vector<SKILL_USE_RESTRICTION>& GetSkillUseRestrictionOrigin(const ITEM_SKILLCARD& card);

}  // namespace util
