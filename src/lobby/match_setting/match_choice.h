// The match that the player's stored choices come to: its kind, its map, and the maps that may be drawn.
#pragma once

#include "core/saved.h"
#include "lobby/match_setting/game_setting_arg.h"

// Written by the popup POPUP_MAP_SETTING. A play type of -1 stands for the usual one.
namespace chosen {
inline const Saved<int32_t> testMap{"TESTMODE_MODE_MAP", 1};
inline const Saved<int32_t> freeMode{"FREE_MODE", -1}, freeMap{"FREE_MODE_MAP", 1};
inline const Saved<int32_t> matchMode{"MATCH_MODE_NEW", -1}, guildMode{"GUILD_MODE", -1};
inline const Saved<bool> withFriend{"MATCH_MODE_TEAM_NEW"};
}  // namespace chosen

constexpr int32_t firstMap = 1;

struct MatchChoice {
  // Asking for a team with a friend is remembered for the next time.
  static MatchChoice load(const GameSettingArg& arg);

  bool IsAlone() const;  // the servers look for the others; else they are awaited in a room
  bool isWar() const;    // of the nations; the arena is none
  bool isRanked() const {
    return selection == SELECT_PLAY_TYPE::MATCH || selection == SELECT_PLAY_TYPE::MATCH_TEAM;
  }

  SELECT_PLAY_TYPE::Type selection = SELECT_PLAY_TYPE::MATCH;
  int32_t _playType = -1, mapId = -1;
  std::vector<int32_t> _listSelectMap;
  bool _isHost = false, _isGuest = false;
  bool canChange = true;  // its mode or its maps
};

int32_t mapChoiceLevel();  // above it the player chooses maps
bool IsOriginalMapUser();  // not yet
std::vector<int32_t> defaultMaps();
int32_t knownMap(int32_t stored);  // the first map in place of one that is gone
int32_t guildSoloType(int32_t mapId);
