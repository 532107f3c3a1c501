/*
 * Reads and writes the stored match choices and maps play types and war modes to the popup's
 * selections. New maps are noticed by comparing a checksum of the current tables with the one that
 * `UpdateMapList` stored. The maps left out are kept as a JSON array, which is checked on reading
 * and dropped when it can't be used. Auto match and its mark are stored per account, the rest per
 * device.
 */
#include "rules/match_settings.h"

#include <boost/json/serialize.hpp>

#include "app/account_saved.h"
#include "app/interleague_manager.h"
#include "core/unicode.h"
#include "data/records/received_json.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "rules/play_type_helper.h"

namespace util {

namespace {

const DeviceSaved<int32_t> mapsSeen{"MODE_MAP_ID_SUM", -1};
const DeviceSaved<std::string> mapsLeftOut{"MATCH_MODE_MAP_LIST"};
const AccountSaved<bool> autoMatch{"{account}_OPTION_AUTO_MATCH"};
const AccountSaved<int32_t> autoMatchSeen{"{account}_OPTION_AUTO_MATCH_NOTIFY"};

// Adds each map's id and the number of letters in its name, if it has a row. The sum is unsigned
// so that an overflow wraps instead of being undefined.
int32_t mapChecksum() {
  uint32_t sum = 0;
  for (const int32_t id : tables().GetMapList()) {
    const MAP_BASE_INFO* map = tables()._mapBaseInfoList.find(id);
    sum += uint32_t(id) + (map ? uint32_t(letters(map->name.str()).size()) : 0);
  }
  return int32_t(sum);
}

// All or nothing: one element that does not fit an `int32_t` discards the numbers read before it.
std::optional<std::vector<int32_t>> numbersIn(std::string_view json) {
  const boost::json::value list = data::readJson(json, data::largeJson);
  if (!list.is_array()) return {};
  std::vector<int32_t> numbers;
  boost::system::error_code broken;
  for (const boost::json::value& element : list.get_array()) {
    numbers.push_back(element.to_number<int32_t>(broken));
    if (broken) return {};
  }
  return numbers;
}

}  // namespace

// The order of the tests decides for a kind with several flags: arena, then restricted war, war,
// guild and free. A restricted war thus never shows as a plain one, and a free kind ignores
// `isTeam`. An unknown play type counts as MATCH.
SELECT_PLAY_TYPE::Type selectionOf(PlayKind playType) {
  using enum SELECT_PLAY_TYPE::Type;
  const PlayTypeCategory* kind = PlayTypeHelper::GetPlayTypeCategory(playType);
  if (!kind) return MATCH;
  if (kind->isMatchUpArena) return MATCHUP_ARENA;
  if (kind->isWarRestrict) return NATIONAL_WAR_RESTRICT;
  if (kind->isNationalWar) return kind->isTeam ? NATIONAL_WAR_TEAM : NATIONAL_WAR;
  if (kind->guildType != PlayTypeCategory::NoGuild) return kind->isTeam ? GUILD_TEAM : GUILD;
  if (kind->isFree) return FREE;
  return kind->isTeam ? MATCH_TEAM : MATCH;
}

SELECT_PLAY_TYPE::Type warPlayType() {
  switch (InterleagueManager::instance()._warMode) {
    case war_mode::FACTION_BATTLE:
      return SELECT_PLAY_TYPE::NATIONAL_WAR_TEAM;
    case war_mode::SINGLE_RESTRICT:
      return SELECT_PLAY_TYPE::NATIONAL_WAR_RESTRICT;
    case war_mode::MATCHUP_ARENA:
      return SELECT_PLAY_TYPE::MATCHUP_ARENA;
    default:
      return SELECT_PLAY_TYPE::NATIONAL_WAR;
  }
}

// The default of -1 means that nothing was stored yet, which counts as new without computing the
// sum.
bool IsExistNewMap() { return mapsSeen < 0 || mapsSeen != mapChecksum(); }

void UpdateMapList() { mapsSeen.set(mapChecksum()); }

std::vector<int32_t> GetSaveMapList() {
  // Must come before the read, so that a list dropped here is already gone when `stored` is
  // filled.
  if (tables()._listMapProbInfo.empty()) mapsLeftOut.forget();
  const std::string stored = mapsLeftOut;
  if (stored.empty()) return {};
  if (auto maps = numbersIn(stored)) return std::move(*maps);
  engine::logError("the stored choice of maps is no list of numbers, and is forgotten");
  mapsLeftOut.forget();
  return {};
}

void SaveMapList(std::span<const int32_t> excluded) {
  mapsLeftOut.set(boost::json::serialize(boost::json::array(excluded.begin(), excluded.end())));
}

void ClearMapSetting() {
  using namespace chosen;
  // Forgetting `mapsSeen` too makes the maps count as new again until the next `UpdateMapList`.
  for (const auto& one : {testMap, freeMode, freeMap, matchMode, guildMode, mapsSeen}) one.forget();
  withFriend.forget();
  mapsLeftOut.forget();
  // These two keys have no saved setting of their own here, so they are removed by name.
  for (const char* old : {"MATCH_MODE_MAP", "MODE_MAP_LIST"}) engine::settings::remove(old);
}

void SetAutoMatchOption(bool isEnable) { autoMatch.set(isEnable); }
bool GetAutoMatchOption() { return autoMatch; }

// The stored setting says that the mark was dismissed.
void SetAutoMatchOptionNotify(bool isNotify) { autoMatchSeen.set(!isNotify); }
// An account that has stored nothing still shows the mark; dismissing it stores 1.
bool IsAutoMatchOptionNotify() { return autoMatchSeen < 1; }

bool IsIgnoreAutoMatchPopup(int32_t contentType) {
  return tables().GetUiDefineValue(contentType) > 0 && GetAutoMatchOption();
}

}  // namespace util
