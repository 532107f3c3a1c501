#include "data/tables/map_tables.h"

#include "data/records/rows_channel.h"
#include "data/records/rows_map.h"
#include "data/tables/table_reading.h"
#include "engine/random.h"

using data::by;
using data::Repeated;

MapTables::MapTables()
    : buffs_(by<&BUFF_INFO::buffType>),
      channels_(by<&CHANNEL_GRADE_INFO::playtype>),
      _mapBaseInfoList(by<&MAP_BASE_INFO::id>, Repeated::keepsFirst),
      _mapLogicInfoMap(by<&MAP_LOGIC_INFO::mapID>),
      _blockTollInfoMap(by<&BLOCK_TOLL_INFO::id>),
      _miniBattleSettingInfoMap(by<&MINI_BATTLE_SETTING_INFO::miniBattleType>),
      _mapSkinBGMInfoListMap(by<&MAP_SKIN_ROW::mapID>) {}

MapTables::~MapTables() = default;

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
  for (const MAP_SKIN_INFO& skin : map->skins)
    if ((left -= skin.rate) < 0) return &skin;
  return &map->skins.front();
}

const BUFF_INFO* MapTables::buffRow(int32_t buffType) const { return buffs_.find(buffType); }
const CHANNEL_GRADE_INFO* MapTables::channelRow(int32_t playType) const {
  return channels_.find(playType);
}
