/*
 * Finds the rows that describe a map and decides which maps a player's level opens. Most lookups
 * go straight to a table by its key, while the map list and the abilities are scanned for the
 * first matching row. The season joins two tables, going from a map's rules to its group of
 * abilities. A skin is drawn anew at each call, so a caller that needs the same one again has to
 * keep the result.
 */
#include "data/tables/map_tables.h"

#include "data/records/rows_map.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/table_reading.h"
#include "engine/random.h"

using data::by;
using data::firstWhere;
using data::Repeated;

// Base infos may repeat an id; the first row with it is the one that counts.
MapTables::MapTables()
    : _mapDisplayInfoMap(by<&MAP_DISPLAY_INFO::displayOrder>),
      _mapBaseInfoList(by<&MAP_BASE_INFO::id>, Repeated::keepsFirst),
      _mapLogicInfoMap(by<&MAP_LOGIC_INFO::mapID>),
      _blockTollInfoMap(by<&BLOCK_TOLL_INFO::id>),
      _miniBattleSettingInfoMap(by<&MINI_BATTLE_SETTING_INFO::miniBattleType>),
      _mapSkinBGMInfoListMap(by<&MAP_SKIN_ROW::mapID>),
      _mapRuvsData(by<&RUVS_DATA::type>),
      _singleNpcMap(by<&SINGLE_NPC::index>) {}

MapTables::~MapTables() = default;

std::vector<int32_t> MapTables::GetMapList() const {
  std::vector<int32_t> maps;
  for (const MAP_PROB_INFO& map : _listMapProbInfo) maps.push_back(map.index);
  return maps;
}

std::vector<int32_t> MapTables::GetDefaultMapList(int32_t level) const {
  constexpr int32_t forSomeLevels = 2;
  std::vector<int32_t> maps;
  for (const MAP_PROB_INFO& map : _listMapProbInfo) {
    // State 2 with an upper level of at least 1 means a closed range, both ends included: 1;5
    // offers the map at levels 1 to 5. Otherwise the upper level is ignored and the map stays open
    // from its lower level on, as with 3; in state 2 or 4;1 in state 1. There a lower level of 0
    // means that the map is not offered at all.
    const bool isOffered = map.state == forSomeLevels && map.maxLevel() >= 1
                               ? map.minLevel() <= level && level <= map.maxLevel()
                               : map.minLevel() >= 1 && map.minLevel() <= level;
    if (isOffered) maps.push_back(map.index);
  }
  return maps;
}

const MAP_PROB_INFO* MapTables::GetMapProbInfo(int32_t mapId) const {
  return firstWhere(_listMapProbInfo, [&](const MAP_PROB_INFO& map) { return map.index == mapId; });
}

const MAP_BASE_INFO* MapTables::GetMapBaseInfo(int32_t mapID) const { return _mapBaseInfoList.find(mapID); }

const MAP_LOGIC_INFO* MapTables::GetMapLogicInfo(int32_t mapID) const { return _mapLogicInfoMap.find(mapID); }

const BLOCK_TOLL_INFO* MapTables::GetBlockTollInfo(int32_t tollID) const {
  return _blockTollInfoMap.find(tollID);
}

const MINI_BATTLE_SETTING_INFO* MapTables::GetMiniBattleSettingInfo(int32_t miniBattleType) const {
  return _miniBattleSettingInfoMap.find(miniBattleType);
}

const MAP_SKIN_INFO* MapTables::GetMapSkinBGMInfo(int32_t mapID) const {
  const MAP_SKIN_ROW* map = _mapSkinBGMInfoListMap.find(mapID);
  if (!map || map->skins.empty()) return nullptr;
  int32_t left = engine::random::range(0, 100);
  // Each rate is taken off the draw until it falls below zero. With rates 30 and 70, a draw of 45
  // becomes 15 and then -55, which picks the second skin. If the rates do not use up the draw, the
  // first skin is returned, so the result is null only for a map without skins.
  for (const MAP_SKIN_INFO& skin : map->skins) {
    left -= skin.rate;
    if (left < 0) return &skin;
  }
  return &map->skins.front();
}

std::span<const MAP_ABILITY_INFO> MapTables::GetMapAbilityInfoList(int32_t abilityType) const {
  return _mapAbilityInfoMap.find(abilityType);
}

const MAP_ABILITY_INFO* MapTables::GetMapAbilityInfo(int32_t abilityType, int32_t conditionType) const {
  return firstWhere(GetMapAbilityInfoList(abilityType),
                    [&](const MAP_ABILITY_INFO& row) { return row.conditionType == conditionType; });
}

int32_t MapTables::GetMapSeason(int32_t mapID) const {
  constexpr int32_t seasonAbilities = 143;
  const MAP_LOGIC_INFO* map = GetMapLogicInfo(mapID);
  // The map's mapAbilityID names the group to search, and the first row with condition 143 holds
  // the season in conditionValue1. A missing map or a missing row both end in 0.
  const MAP_ABILITY_INFO* season = map ? GetMapAbilityInfo(map->mapAbilityID, seasonAbilities) : nullptr;
  return season ? season->conditionValue1 : 0;
}
