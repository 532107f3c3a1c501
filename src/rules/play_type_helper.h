// What kind of match a play type (Define::PLAY_TYPE) means.
#pragma once

#include <cstdint>

#include "data/records/play_type_category.h"

struct PlayTypeHelper {
  using PlayTypeCategory = ::PlayTypeCategory;

  // None for a number that is no kind of match.
  static const PlayTypeCategory* GetPlayTypeCategory(int32_t type, bool showLog = false);

  static bool IsPlayTypeTeam(int32_t type);
  static bool IsPlayTypeFree(int32_t type);  // this and the next are false in the tutorial
  static bool IsPlayTypeFriendlyMatch(int32_t type);
  static bool IsPlayTypePractice(int32_t type);
  static bool IsPracticeMode(int32_t type) { return IsPlayTypePractice(type); }
  static bool IsPlayTypeAI(int32_t type);
  static bool IsGuildMatch(int32_t type);
  static bool IsPlayTypeGrade(int32_t type);
  static bool IsPlayTournamentMode(int32_t type);
  static bool IsPlayLeagueTournamentMode(int32_t type);
  static bool IsPlayFinalTournamentMode(int32_t type);
  static bool IsPlayNationalWar(int32_t type);
  static bool IsPlayNationalWarTeam(int32_t type);
  static bool IsPlayNationalWarRestrict(int32_t type);
  static bool IsPlayTeamTagMode(int32_t type);
  static bool IsPlayGuildRaid(int32_t type);
  static bool IsPlayTypeMatchUpArena(int32_t type);
  static bool IsPlayType1vs1(int32_t type);  // only most ranked matches of two, and no other ones
};
