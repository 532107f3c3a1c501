// The match that follows from the player's stored choices: its kind, its map, and the maps that may be drawn.
#pragma once

#include "data/records/kinds.h"
#include "lobby/match_setting/game_setting_arg.h"

inline bool isRanked(SELECT_PLAY_TYPE::Type selection) {
  return selection == SELECT_PLAY_TYPE::MATCH || selection == SELECT_PLAY_TYPE::MATCH_TEAM;
}

bool isFactionMatch(PlayKind playType);  // of a war or the arena

// Who has asked for a team, with a friend or of the guild, finds it chosen the next time.
void keepAskedTeam(SELECT_PLAY_TYPE::Type selection);

struct MatchChoice {
  static MatchChoice load(const GameSettingArg& arg);

  bool IsAlone() const;  // the servers find the other players, who otherwise meet in a waiting room
  bool isWar() const { return isNationalWar(selection); }
  bool isRanked() const { return ::isRanked(selection); }

  SELECT_PLAY_TYPE::Type selection = SELECT_PLAY_TYPE::MATCH;
  int32_t _playType = -1, mapId = -1;
  std::vector<int32_t> _listSelectMap;
  bool _isHost = false, _isGuest = false;
  bool canChange = true;  // the player may choose its mode or its maps
};

int32_t mapChoiceLevel();              // players above this level choose the maps of their matches
bool IsOriginalMapUser();              // the player's level is too low for that
bool hasDecksByMap();                  // maps can be given decks, one level before they can be chosen
std::vector<int32_t> defaultMaps();    // those of the player's level that can't be left out of ranked matches
std::vector<int32_t> rankedMaps();     // those that the player's ranked matches are drawn from
int32_t knownMap(int32_t stored);      // the first map in place of one that is gone
int32_t guildSoloType(int32_t mapId);  // the play type of a guild match without teams
