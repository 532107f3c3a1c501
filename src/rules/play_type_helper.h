// What kind of match a play type (Define::PLAY_TYPE) means.
#pragma once

#include <cstdint>

#include "data/records/kinds.h"
#include "data/records/play_type_category.h"

struct PlayTypeHelper {
  using PlayTypeCategory = ::PlayTypeCategory;

  // None for a number that is no kind of match.
  static const PlayTypeCategory* GetPlayTypeCategory(PlayKind type, bool showLog = false);

  static bool IsPlayTypeTeam(PlayKind type);
  static bool IsPlayTypeFree(PlayKind type);  // this and the next are false in the tutorial
  static bool IsPlayTypeFriendlyMatch(PlayKind type);
  static bool IsPlayTypePractice(PlayKind type);
  static bool IsPracticeMode(PlayKind type) { return IsPlayTypePractice(type); }
  static bool IsPlayTypeAI(PlayKind type);
  static bool IsGuildMatch(PlayKind type);
  static bool IsPlayTypeGrade(PlayKind type);
  static bool IsPlayTournamentMode(PlayKind type);
  static bool IsPlayLeagueTournamentMode(PlayKind type);
  static bool IsPlayFinalTournamentMode(PlayKind type);
  static bool IsPlayNationalWar(PlayKind type);
  static bool IsPlayNationalWarTeam(PlayKind type);
  static bool IsPlayNationalWarRestrict(PlayKind type);
  static bool IsPlayTeamTagMode(PlayKind type);
  static bool IsPlayGuildRaid(PlayKind type);
  static bool IsPlayTypeMatchUpArena(PlayKind type);
  static bool IsPlayType1vs1(PlayKind type);  // true for most ranked matches of two, and for nothing else
};
