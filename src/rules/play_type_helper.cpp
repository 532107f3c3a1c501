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

const Category* PlayTypeHelper::GetPlayTypeCategory(PlayKind type, bool showLog) {
  if (const Category* category = Category::of(type)) return category;
  if (showLog) engine::logError("Didn't find PLAY_TYPE : " + std::to_string(type));
  return nullptr;
}

bool PlayTypeHelper::IsPlayTypeTeam(PlayKind type) { return is(type, &Category::isTeam); }
bool PlayTypeHelper::IsPlayTypeFree(PlayKind type) {
  return is(type, &Category::isFree) && !global().isIngameTutorial;
}
bool PlayTypeHelper::IsPlayTypeFriendlyMatch(PlayKind type) {
  return is(type, &Category::isFriendlyMatch) && !global().isIngameTutorial;
}
bool PlayTypeHelper::IsPlayTypePractice(PlayKind type) { return is(type, &Category::isPractice); }
bool PlayTypeHelper::IsPlayTypeAI(PlayKind type) { return is(type, &Category::isAI); }
bool PlayTypeHelper::IsGuildMatch(PlayKind type) {
  return is(type, [](const Category& c) { return c.guildType != Category::NoGuild; });
}
bool PlayTypeHelper::IsPlayTypeGrade(PlayKind type) { return is(type, &Category::_isGrade); }
bool PlayTypeHelper::IsPlayTournamentMode(PlayKind type) { return is(type, &Category::isTournament); }
bool PlayTypeHelper::IsPlayLeagueTournamentMode(PlayKind type) {
  return is(type, &Category::isLeagueTournament);
}
bool PlayTypeHelper::IsPlayFinalTournamentMode(PlayKind type) {
  return is(type, &Category::isFinalTournament);
}
bool PlayTypeHelper::IsPlayNationalWar(PlayKind type) { return is(type, &Category::isNationalWar); }
bool PlayTypeHelper::IsPlayNationalWarTeam(PlayKind type) {
  return is(type, [](const Category& c) { return c.isNationalWar && c.isTeam; });
}
bool PlayTypeHelper::IsPlayNationalWarRestrict(PlayKind type) {
  return is(type, [](const Category& c) { return c.isNationalWar && c.isWarRestrict; });
}
bool PlayTypeHelper::IsPlayTeamTagMode(PlayKind type) { return is(type, &Category::isTeamTag); }
bool PlayTypeHelper::IsPlayGuildRaid(PlayKind type) { return is(type, &Category::isGuildRaid); }
bool PlayTypeHelper::IsPlayTypeMatchUpArena(PlayKind type) { return is(type, &Category::isMatchUpArena); }
bool PlayTypeHelper::IsPlayType1vs1(PlayKind type) {
  return type >= Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE && type <= Type::PLAY_TYPE_GRADE_INDIVIDUAL_2;
}
