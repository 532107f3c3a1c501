// What kind of match a play type (Define::PLAY_TYPE) is.
#pragma once

#include <cstdint>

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

  static const PlayTypeCategory* of(int32_t type);  // none for a number that is no kind of match
};
