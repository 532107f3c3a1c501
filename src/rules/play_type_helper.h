// What kind of match a play type (Define::PLAY_TYPE) means.
#pragma once

#include <cstdint>

struct PlayTypeHelper {
  struct PlayTypeCategory {
    enum GuildType : int32_t { NoGuild, Minor, Major };
    enum DropType : int32_t { NoDrop, Rookie, Pro, Master, Grand, Universe };

    bool isNone = false;
    bool isTeam = false;  // two against two
    int32_t maxUserCount = 0;
    bool isFree = false;
    bool isStandAlone = false;  // by invitation
    bool isPractice = false;
    bool isFriendlyMatch = false;
    bool _isGrade = false;  // ranked
    GuildType guildType = NoGuild;
    bool isAI = false;  // the computer fills the seats
    bool isNewbe = false;
    DropType dropType = NoDrop;
    bool isTournament = false;
    bool isLeagueTournament = false;
    bool isFinalTournament = false;
    bool isNationalWar = false;
    bool isTeamTag = false;
    bool isGuildRaid = false;
    bool isMatchUpArena = false;
    bool isWarRestrict = false;
  };

  // None for a number that is no kind of match.
  static const PlayTypeCategory* GetPlayTypeCategory(int32_t type, bool showLog = false);

  static bool IsPlayTypeTeam(int32_t type);
  static bool IsPlayTypeFree(int32_t type);  // neither of these two in the tutorial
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
  static bool IsPlayType1vs1(int32_t type);
};
