// The maps that matches are played on: their templates, rules, abilities, tolls and looks, and which of them
// a player is offered.
#pragma once

#include "data/tables/table.h"

struct BLOCK_TOLL_INFO;
struct MAP_ABILITY_INFO;
struct MAP_BASE_INFO;
struct MAP_DISPLAY_INFO;
struct MAP_LOGIC_INFO;
struct MAP_PROB_INFO;
struct MAP_SKIN_INFO;
struct MAP_SKIN_ROW;
struct MINI_BATTLE_SETTING_INFO;
struct RUVS_DATA;
struct SINGLE_NPC;

class MapTables {
 public:
  std::vector<int32_t> GetMapList() const;
  // The maps that are chosen by default at this user level.
  std::vector<int32_t> GetDefaultMapList(int32_t level) const;
  const MAP_PROB_INFO* GetMapProbInfo(int32_t mapId) const;

  const MAP_BASE_INFO* GetMapBaseInfo(int32_t mapID) const;
  const MAP_LOGIC_INFO* GetMapLogicInfo(int32_t mapID) const;
  const BLOCK_TOLL_INFO* GetBlockTollInfo(int32_t tollID) const;
  const MINI_BATTLE_SETTING_INFO* GetMiniBattleSettingInfo(int32_t miniBattleType) const;
  // Draws one of the map's skins by their rates; none for a map without skins.
  const MAP_SKIN_INFO* GetMapSkinBGMInfo(int32_t mapID) const;

  // `abilityType` is the mapAbilityID of a map's rules.
  std::span<const MAP_ABILITY_INFO> GetMapAbilityInfoList(int32_t abilityType) const;
  const MAP_ABILITY_INFO* GetMapAbilityInfo(int32_t abilityType, int32_t conditionType) const;
  int32_t GetMapSeason(int32_t mapID) const;  // 0 for a map without seasons

  data::TableList<MAP_PROB_INFO> _listMapProbInfo;
  data::TableMap<MAP_DISPLAY_INFO> _mapDisplayInfoMap;  // by displayOrder
  data::TableMap<MAP_BASE_INFO> _mapBaseInfoList;
  data::TableMap<MAP_LOGIC_INFO> _mapLogicInfoMap;
  data::TableFamily<MAP_ABILITY_INFO> _mapAbilityInfoMap;  // by ability type
  data::TableMap<BLOCK_TOLL_INFO> _blockTollInfoMap;
  data::TableMap<MINI_BATTLE_SETTING_INFO> _miniBattleSettingInfoMap;
  data::TableMap<MAP_SKIN_ROW> _mapSkinBGMInfoListMap;
  data::TableMap<RUVS_DATA> _mapRuvsData;  // rules' values by their type
  data::TableMap<SINGLE_NPC> _singleNpcMap;

 protected:
  MapTables();
  ~MapTables();
};
