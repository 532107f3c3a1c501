// Whose odds the popup PROBABILITY is to show: its request's `arg` is one of these.
#pragma once

#include <cstdint>
#include <utility>
#include <vector>

struct ProbabilityArg {
  int32_t transformValuationProb = -1;  // from 1: the odds of a valuation, not of a draw
  int32_t mallIndex = 0, gachaID = 0;
  int64_t itemCount = 0;
};
struct SmeltCharProbabilityArg {
  int32_t randomProbId = 0, randomProbTargetGrade = 0, eventProbId = 0;
};
struct SkillMixProbabilityArg {
  int32_t probId = 0;
};
struct SkillEnchantProbabilityArg {
  int32_t probId = 0, ownAbilityId = 0;
};
struct SmeltGoodsProbabilityArg {
  int32_t probId = 0;
};
struct LuxuryGachaProbabilityArg {
  std::vector<std::pair<int32_t, int32_t>> probList;  // item, weight
};
struct BoxTicketProbabilityArg {
  int32_t boxTicketType = 0, boxTicketId = 0;  // an item's type and id
};
struct ResearchProbabilityArg {
  int32_t noteType = 0, chapterId = 0;
};
struct PowderMallProbabilityArg {};
struct LandMarkGachaProbabilityArg {};
struct MasteryProbabilityArg {
  int32_t MasteryType = 0, MasteryProbId = 0;
};
struct MasteryAbilityProbabilityArg {
  int32_t masteryId = 0, userAbilityId = -1;
};
