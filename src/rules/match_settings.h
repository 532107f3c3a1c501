// What the device remembers for the next match: the maps that were seen and left out, and auto match.
#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "core/saved.h"
#include "data/records/first_map.h"
#include "data/records/kinds.h"

// The kind of match that the set-up popup prepares.
struct SELECT_PLAY_TYPE {
  // clang-format off
  enum Type : int32_t {
    TEST, FREE, MATCH, MATCH_TEAM, GUILD, GUILD_TEAM, INVITE, INVITE_GUILD, NATIONAL_WAR, NATIONAL_WAR_TEAM,
    MATCHUP_ARENA, NATIONAL_WAR_RESTRICT
  };
  // clang-format on
};

// The arena doesn't count as one.
constexpr bool isNationalWar(SELECT_PLAY_TYPE::Type selection) {
  using Play = SELECT_PLAY_TYPE;
  return selection == Play::NATIONAL_WAR || selection == Play::NATIONAL_WAR_TEAM ||
         selection == Play::NATIONAL_WAR_RESTRICT;
}

// For the guide of a map, which tells of wars and the arena; -1: of neither.
constexpr int32_t guidedWar(SELECT_PLAY_TYPE::Type selection) {
  return selection >= SELECT_PLAY_TYPE::NATIONAL_WAR ? selection : -1;
}

// By the popup POPUP_MAP_SETTING and by `keepAskedTeam`. A play type of -1 stands for the usual one.
namespace chosen {
inline const DeviceSaved<int32_t> testMap{"TESTMODE_MODE_MAP", firstMap};
inline const DeviceSaved<int32_t> freeMode{"FREE_MODE", -1}, freeMap{"FREE_MODE_MAP", firstMap};
inline const DeviceSaved<int32_t> matchMode{"MATCH_MODE_NEW", -1}, guildMode{"GUILD_MODE", -1};
inline const DeviceSaved<bool> withFriend{"MATCH_MODE_TEAM_NEW"};
inline const DeviceSaved<std::string> inVersion{"MAP_SETTING_VER"};  // of the program
}  // namespace chosen

namespace util {

SELECT_PLAY_TYPE::Type selectionOf(PlayKind playType);  // with which the popup offers this play type
SELECT_PLAY_TYPE::Type warPlayType();                   // of the matches in the season of the war

// --- maps
bool IsExistNewMap();  // the maps have changed since the last UpdateMapList
void UpdateMapList();
// The maps that the player does not want to play on. Some may be gone by now. A broken list is removed, and
// any list while the tables name no map.
std::vector<int32_t> GetSaveMapList();
void SaveMapList(std::span<const int32_t> excluded);
void ClearMapSetting();  // forgets the modes and maps chosen last
constexpr bool IsOverLimitBettingSelectedMap(int32_t selectPlayType) {
  return selectPlayType == SELECT_PLAY_TYPE::MATCH || selectPlayType == SELECT_PLAY_TYPE::GUILD;
}

// --- auto match; each account has its own
void SetAutoMatchOption(bool isEnable);
bool GetAutoMatchOption();
void SetAutoMatchOptionNotify(bool isNotify);  // the setting's "new" mark
bool IsAutoMatchOptionNotify();
bool IsIgnoreAutoMatchPopup(int32_t contentType);  // a UIDefine::AUTO_MATCH_...

}  // namespace util
