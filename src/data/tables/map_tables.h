// The maps that matches are played on: their templates, rules, tolls and looks.
#pragma once

#include "data/tables/table.h"

struct BLOCK_TOLL_INFO;
struct BUFF_INFO;
struct CHANNEL_GRADE_INFO;
struct MAP_BASE_INFO;
struct MAP_LOGIC_INFO;
struct MAP_SKIN_INFO;
struct MAP_SKIN_ROW;
struct MINI_BATTLE_SETTING_INFO;

class MapTables {
 public:
  const MAP_BASE_INFO* GetMapBaseInfo(int32_t mapID) const;
  const MAP_LOGIC_INFO* GetMapLogicInfo(int32_t mapID) const;
  const BLOCK_TOLL_INFO* GetBlockTollInfo(int32_t tollID) const;
  const MINI_BATTLE_SETTING_INFO* GetMiniBattleSettingInfo(int32_t miniBattleType) const;
  // Draws one of the map's looks by their rates; none for a map without.
  const MAP_SKIN_INFO* GetMapSkinBGMInfo(int32_t mapID) const;

  // Stand here until the catalogue has them.
  const BUFF_INFO* buffRow(int32_t buffType) const;
  const CHANNEL_GRADE_INFO* channelRow(int32_t playType) const;
  data::TableMap<BUFF_INFO> buffs_;
  data::TableMap<CHANNEL_GRADE_INFO> channels_;

  data::TableMap<MAP_BASE_INFO> _mapBaseInfoList;
  data::TableMap<MAP_LOGIC_INFO> _mapLogicInfoMap;
  data::TableMap<BLOCK_TOLL_INFO> _blockTollInfoMap;
  data::TableMap<MINI_BATTLE_SETTING_INFO> _miniBattleSettingInfoMap;
  data::TableMap<MAP_SKIN_ROW> _mapSkinBGMInfoListMap;

 protected:
  MapTables();
  ~MapTables();
};
