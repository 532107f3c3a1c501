#include "rules/play_type_helper.h"

#include "app/game_global.h"
#include "data/records/define.h"
#include "engine/log.h"

namespace {

using Category = PlayTypeHelper::PlayTypeCategory;
using Type = Define::PLAY_TYPE;

// Whether a play type has a category that passes the test.
template <class Test>
bool is(int32_t type, Test test) {
  const Category* category = PlayTypeHelper::GetPlayTypeCategory(type);
  return category && std::invoke(test, *category);
}

}  // namespace

const Category* PlayTypeHelper::GetPlayTypeCategory(int32_t type, bool showLog) {
  if (const Category* category = Category::of(type)) return category;
  if (showLog) engine::logError("Didn't find PLAY_TYPE : " + std::to_string(type));
  return nullptr;
}

bool PlayTypeHelper::IsPlayTypeTeam(int32_t type) { return is(type, &Category::isTeam); }
bool PlayTypeHelper::IsPlayTypeFree(int32_t type) {
  return is(type, &Category::isFree) && !global().isIngameTutorial;
}
bool PlayTypeHelper::IsPlayTypeFriendlyMatch(int32_t type) {
  return is(type, &Category::isFriendlyMatch) && !global().isIngameTutorial;
}
bool PlayTypeHelper::IsPlayTypePractice(int32_t type) { return is(type, &Category::isPractice); }
bool PlayTypeHelper::IsPlayTypeAI(int32_t type) { return is(type, &Category::isAI); }
bool PlayTypeHelper::IsGuildMatch(int32_t type) {
  return is(type, [](const Category& c) { return c.guildType != Category::NoGuild; });
}
bool PlayTypeHelper::IsPlayTypeGrade(int32_t type) { return is(type, &Category::_isGrade); }
bool PlayTypeHelper::IsPlayTournamentMode(int32_t type) { return is(type, &Category::isTournament); }
bool PlayTypeHelper::IsPlayLeagueTournamentMode(int32_t type) {
  return is(type, &Category::isLeagueTournament);
}
bool PlayTypeHelper::IsPlayFinalTournamentMode(int32_t type) {
  return is(type, &Category::isFinalTournament);
}
bool PlayTypeHelper::IsPlayNationalWar(int32_t type) { return is(type, &Category::isNationalWar); }
bool PlayTypeHelper::IsPlayNationalWarTeam(int32_t type) {
  return is(type, [](const Category& c) { return c.isNationalWar && c.isTeam; });
}
bool PlayTypeHelper::IsPlayNationalWarRestrict(int32_t type) {
  return is(type, [](const Category& c) { return c.isNationalWar && c.isWarRestrict; });
}
bool PlayTypeHelper::IsPlayTeamTagMode(int32_t type) { return is(type, &Category::isTeamTag); }
bool PlayTypeHelper::IsPlayGuildRaid(int32_t type) { return is(type, &Category::isGuildRaid); }
bool PlayTypeHelper::IsPlayTypeMatchUpArena(int32_t type) { return is(type, &Category::isMatchUpArena); }
bool PlayTypeHelper::IsPlayType1vs1(int32_t type) {
  return type >= Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE && type <= Type::PLAY_TYPE_GRADE_INDIVIDUAL_2;
}
