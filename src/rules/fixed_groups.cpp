#include "rules/fixed_groups.h"

#include "data/records/define.h"
#include "data/records/skill_type.h"

namespace util {

bool IsSkillCardPairGroup(int32_t left, int32_t right) {
  constexpr std::pair<int32_t, int32_t> pairs[] = {{SKILL_TYPE::ST_ORCHESTRA, SKILL_TYPE::ST_ORCHESTRA_FALL}};
  return left == right ||
         std::ranges::count(pairs, std::pair(std::min(left, right), std::max(left, right))) != 0;
}

int32_t GetDuelistGuideType(int32_t group) {
  using Guide = Define::DUELIST_GUIDE_TYPES;
  constexpr struct {
    int32_t type, first, end;
  } ranges[] = {{Guide::NORMAL, 0, 99}, {Guide::NEWBIE, 100, 199}};
  for (const auto& [type, first, end] : ranges)
    if (first <= group && group < end) return type;
  return Guide::NONE;
}

}  // namespace util
