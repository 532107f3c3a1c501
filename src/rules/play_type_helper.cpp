#include "rules/play_type_helper.h"

#include "app/game_global.h"
#include "data/records/define.h"
#include "engine/log.h"

namespace {

using Category = PlayTypeHelper::PlayTypeCategory;
using Type = Define::PLAY_TYPE;

// The names say less than the rows: some that are called "grade" are not ranked.
const std::map<int32_t, Category> categories{
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_ROOKIE_NEWBE,
     {.maxUserCount = 3, ._isGrade = true, .isNewbe = true, .dropType = Category::Rookie}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_ROOKIE,
     {.maxUserCount = 3, ._isGrade = true, .dropType = Category::Rookie}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_PRO,
     {.maxUserCount = 3, ._isGrade = true, .dropType = Category::Pro}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_MASTER,
     {.maxUserCount = 3, ._isGrade = true, .dropType = Category::Master}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_GRAND,
     {.maxUserCount = 3, ._isGrade = true, .dropType = Category::Grand}},
    {Type::PLAY_TYPE_FREE_INDIVIDUAL_2, {.maxUserCount = 2, .isFree = true, .isFriendlyMatch = true}},
    {Type::PLAY_TYPE_FREE_INDIVIDUAL_3, {.maxUserCount = 3, .isFree = true, .isFriendlyMatch = true}},
    {Type::PLAY_TYPE_FREE_INDIVIDUAL_4, {.maxUserCount = 4, .isFree = true, .isFriendlyMatch = true}},
    {Type::PLAY_TYPE_GRADE_TEAM_4_ROOKIE,
     {.isTeam = true, .maxUserCount = 4, ._isGrade = true, .dropType = Category::Rookie}},
    {Type::PLAY_TYPE_GRADE_TEAM_4_PRO,
     {.isTeam = true, .maxUserCount = 4, ._isGrade = true, .dropType = Category::Pro}},
    {Type::PLAY_TYPE_GRADE_TEAM_4_MASTER,
     {.isTeam = true, .maxUserCount = 4, ._isGrade = true, .dropType = Category::Master}},
    {Type::PLAY_TYPE_GRADE_TEAM_4_GRAND,
     {.isTeam = true, .maxUserCount = 4, ._isGrade = true, .dropType = Category::Grand}},
    {Type::PLAY_TYPE_GRADE_TEAM_4_GUILD_MINOR,
     {.isTeam = true, .maxUserCount = 4, .guildType = Category::Minor, .dropType = Category::Pro}},
    {Type::PLAY_TYPE_GRADE_TEAM_4_GUILD_MAJOR,
     {.isTeam = true, .maxUserCount = 4, .guildType = Category::Major, .dropType = Category::Master}},
    {Type::PLAY_TYPE_FREE_TEAM_4,
     {.isTeam = true, .maxUserCount = 4, .isFree = true, .isFriendlyMatch = true}},
    {Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2,
     {.maxUserCount = 2, .isFree = true, .isStandAlone = true, .isFriendlyMatch = true}},
    {Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_3,
     {.maxUserCount = 3, .isFree = true, .isStandAlone = true, .isFriendlyMatch = true}},
    {Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_4,
     {.maxUserCount = 4, .isFree = true, .isStandAlone = true, .isFriendlyMatch = true}},
    {Type::PLAY_TYPE_FREE_TEAM_INVITE_4,
     {.isTeam = true, .maxUserCount = 4, .isFree = true, .isStandAlone = true, .isFriendlyMatch = true}},
    {Type::PLAY_TYPE_SINGLE_TEST, {.maxUserCount = 3, .isFree = true, .isPractice = true}},
    {Type::PLAY_TYPE_AI_2,
     {.maxUserCount = 2, .isFree = true, .isPractice = true, .dropType = Category::Rookie}},
    {Type::PLAY_TYPE_AI_3,
     {.maxUserCount = 3, .isFree = true, .isPractice = true, .dropType = Category::Rookie}},
    {Type::PLAY_TYPE_AI_4,
     {.isTeam = true, .maxUserCount = 4, .isFree = true, .isPractice = true, .dropType = Category::Rookie}},
    {Type::PLAY_TYPE_PROXY, {.isNone = true, .maxUserCount = -1}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_UNIVERSE, {.maxUserCount = 3, .dropType = Category::Universe}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_GUILD_MINOR,
     {.maxUserCount = 3, .guildType = Category::Minor, .dropType = Category::Pro}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_GUILD_MAJOR,
     {.maxUserCount = 3, .guildType = Category::Major, .dropType = Category::Master}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_ROOKIE_AI,
     {.maxUserCount = 3, ._isGrade = true, .isAI = true, .dropType = Category::Rookie}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_PRO_AI,
     {.maxUserCount = 3, ._isGrade = true, .isAI = true, .dropType = Category::Pro}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_MASTER_AI,
     {.maxUserCount = 3, ._isGrade = true, .isAI = true, .dropType = Category::Master}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_GRAND_AI,
     {.maxUserCount = 3, ._isGrade = true, .isAI = true, .dropType = Category::Grand}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_MASTER_AI,
     {.maxUserCount = 2, ._isGrade = true, .isAI = true, .dropType = Category::Master}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_GRAND_AI,
     {.maxUserCount = 2, ._isGrade = true, .isAI = true, .dropType = Category::Grand}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_UNIVERSE_AI,
     {.maxUserCount = 2, ._isGrade = true, .isAI = true, .dropType = Category::Universe}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_UNIVERSE_AI,
     {.maxUserCount = 3, ._isGrade = true, .isAI = true, .dropType = Category::Universe}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_NEWBIE_AI,
     {.maxUserCount = 2, ._isGrade = true, .isAI = true, .dropType = Category::Universe}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_NEWBIE_AI,
     {.maxUserCount = 3, ._isGrade = true, .isAI = true, .dropType = Category::Universe}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE,
     {.maxUserCount = 2, ._isGrade = true, .dropType = Category::Rookie}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_PRO,
     {.maxUserCount = 2, ._isGrade = true, .dropType = Category::Pro}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_MASTER,
     {.maxUserCount = 2, ._isGrade = true, .dropType = Category::Master}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_GRAND,
     {.maxUserCount = 2, ._isGrade = true, .dropType = Category::Grand}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_UNIVERSE,
     {.maxUserCount = 2, ._isGrade = true, .dropType = Category::Universe}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE_AI,
     {.maxUserCount = 2, ._isGrade = true, .isAI = true, .dropType = Category::Rookie}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_PRO_AI,
     {.maxUserCount = 2, ._isGrade = true, .isAI = true, .dropType = Category::Pro}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE_NEWBE,
     {.maxUserCount = 2, ._isGrade = true, .isNewbe = true, .dropType = Category::Rookie}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_GUILD_MINOR,
     {.maxUserCount = 2, .guildType = Category::Minor, .dropType = Category::Pro}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_GUILD_MAJOR,
     {.maxUserCount = 2, .guildType = Category::Major, .dropType = Category::Master}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_2,
     {.maxUserCount = 2, ._isGrade = true, .dropType = Category::Universe}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_3,
     {.maxUserCount = 3, ._isGrade = true, .dropType = Category::Universe}},
    {Type::PLAY_TYPE_GRADE_TEAM_4,
     {.isTeam = true, .maxUserCount = 4, ._isGrade = true, .dropType = Category::Universe}},
    {Type::PLAY_TYPE_GRADE_TEAM_4_AI,
     {.isTeam = true, .maxUserCount = 4, ._isGrade = true, .isAI = true, .dropType = Category::Universe}},
    {Type::PLAY_TYPE_GRADE_TEAM_4_AI_MASTER,
     {.isTeam = true, .maxUserCount = 4, ._isGrade = true, .isAI = true, .dropType = Category::Universe}},
    {Type::PLAY_TYPE_GRADE_TEAM_4_AI_GRAND,
     {.isTeam = true, .maxUserCount = 4, ._isGrade = true, .isAI = true, .dropType = Category::Universe}},
    {Type::PLAY_TYPE_GRADE_TEAM_4_AI_UNIVERSE,
     {.isTeam = true, .maxUserCount = 4, ._isGrade = true, .isAI = true, .dropType = Category::Universe}},
    {Type::PLAY_TYPE_GRADE_TEAM_4_AI_NEWBIE,
     {.isTeam = true, .maxUserCount = 4, ._isGrade = true, .isAI = true, .dropType = Category::Universe}},
    {Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_NEWBIE,
     {.maxUserCount = 2, ._isGrade = true, .dropType = Category::Universe}},
    {Type::PLAY_TYPE_GRADE_TEAM_4_UNIVERSE,
     {.isTeam = true, .maxUserCount = 4, ._isGrade = true, .dropType = Category::Universe}},
    {Type::PLAY_TYPE_TOURNAMENT_INDIVIDUAL,
     {.maxUserCount = 2, .dropType = Category::Universe, .isTournament = true}},
    {Type::PLAY_TYPE_LEAGUE_TOURNAMENT_INDIVIDUAL,
     {.maxUserCount = 2, .dropType = Category::Universe, .isLeagueTournament = true}},
    {Type::PLAY_TYPE_NATIONAL_WAR_TEAM,
     {.isTeam = true,
      .maxUserCount = 4,
      ._isGrade = true,
      .dropType = Category::Universe,
      .isNationalWar = true}},
    {Type::PLAY_TYPE_NATIONAL_WAR_TEAM_4_AI,
     {.isTeam = true,
      .maxUserCount = 4,
      ._isGrade = true,
      .isAI = true,
      .dropType = Category::Grand,
      .isNationalWar = true}},
    {Type::PLAY_TYPE_NATIONAL_WAR_INDIVIDUAL,
     {.maxUserCount = 2, ._isGrade = true, .dropType = Category::Universe, .isNationalWar = true}},
    {Type::PLAY_TYPE_NATIONAL_WAR_INDIVIDUAL_2_AI_GRAND,
     {.maxUserCount = 2, ._isGrade = true, .isAI = true, .dropType = Category::Grand, .isNationalWar = true}},
    {Type::PLAY_TYPE_FINAL_TOURNAMENT_INDIVIDUAL,
     {.maxUserCount = 2, .dropType = Category::Universe, .isFinalTournament = true}},
    {Type::PLAY_TYPE_TEAM_TAG_INDIVIDUAL,
     {.maxUserCount = 2, .dropType = Category::Universe, .isTeamTag = true}},
    {Type::PLAY_TYPE_NATIONAL_WAR_RESTRICT_INDIVIDUAL,
     {.maxUserCount = 2,
      ._isGrade = true,
      .dropType = Category::Universe,
      .isNationalWar = true,
      .isWarRestrict = true}},
    {Type::PLAY_TYPE_NATIONAL_WAR_RESTRICT_INDIVIDUAL_2_AI_GRAND,
     {.maxUserCount = 2,
      ._isGrade = true,
      .isAI = true,
      .dropType = Category::Universe,
      .isNationalWar = true,
      .isWarRestrict = true}},
    {Type::PLAY_TYPE_GUILD_RAID_INDIVIDUAL,
     {.maxUserCount = 2, .dropType = Category::Universe, .isGuildRaid = true}},
    {Type::PLAY_TYPE_MATCHUP_ARENA_INDIVIDUAL,
     {.maxUserCount = 2, ._isGrade = true, .dropType = Category::Universe, .isMatchUpArena = true}},
    {Type::PLAY_TYPE_MATCHUP_ARENA_INDIVIDUAL_2_AI_GRAND,
     {.maxUserCount = 2,
      ._isGrade = true,
      .isAI = true,
      .dropType = Category::Grand,
      .isMatchUpArena = true}},
};

// Whether a play type has a category that passes the test.
template <class Test>
bool is(int32_t type, Test test) {
  const Category* category = PlayTypeHelper::GetPlayTypeCategory(type);
  return category && std::invoke(test, *category);
}

}  // namespace

const Category* PlayTypeHelper::GetPlayTypeCategory(int32_t type, bool showLog) {
  const auto found = categories.find(type);
  if (found != categories.end()) return &found->second;
  if (showLog) engine::logError("Didn't find PLAY_TYPE : " + std::to_string(type));
  return nullptr;
}

bool PlayTypeHelper::IsPlayTypeTeam(int32_t type) { return is(type, &Category::isTeam); }
bool PlayTypeHelper::IsPlayTypeFree(int32_t type) {
  return is(type, &Category::isFree) && !GameGlobal::Instance().isIngameTutorial;
}
bool PlayTypeHelper::IsPlayTypeFriendlyMatch(int32_t type) {
  return is(type, &Category::isFriendlyMatch) && !GameGlobal::Instance().isIngameTutorial;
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
