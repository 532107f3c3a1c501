/*
 * Serves the tables of block enhancement and landmarks by their keys, and filters or sorts where a
 * caller needs several rows. An ability's value is found in two steps: the ability by its type,
 * then the value for the level from the row itself. Lists are built anew for each call and hold
 * pointers to the rows, not copies.
 */
#include "data/tables/map_tuning_tables.h"

#include "data/records/rows_map_tuning.h"
#include "data/records/rows_plain.h"
#include "data/tables/table_reading.h"

using data::allWhere;
using data::by;

MapTuningTables::MapTuningTables()
    : BlockEnhanceAbilityInfo(by<&BLOCK_ENHANCE_ABILITY_INFO::abilityType>),
      BlockEnhanceLevelInfos(by<&BLOCK_ENHANCE_LEVEL_EXP::_blockId>),
      BlockEnhanceResetInfo(by<&BLOCK_ENHANCE_RESET_INFO::key>),
      ItemLandmarks(by<&ITEM_LANDMARK::itemInfoID>, data::Repeated::keepsFirst),
      LandmarkBreakThroughExpInfo(by<&LANDMARK_BREAKTHROUGH_EXP::grade>),
      LandmarkLevelUpExpInfo(by<&LANDMARK_LEVEL_EXP::grade>),
      LandmarkAbilitys(by<&LANDMARK_ABILITY::abilityId>),
      MapTuningItems(by<&MAP_TUING_ITEM_INFO::itemType>),
      LandmarkPieceSellData(by<&LANDMARK_PIECE_SELL_DATA::_grade>) {
  // The filter is set in the constructor, so it is in place before the list can be used. Rows for
  // other item types are removed from the list itself, which means that its size and positions
  // count landmarks alone.
  LandmarkGachaItems.afterReading([](std::vector<LandmarkGachaRow>& rows) {
    std::erase_if(rows, [](const LandmarkGachaRow& row) {
      return row.itemType != Define::ITEM_TYPE::ITEM_TYPE_LANDMARK;
    });
  });
}

MapTuningTables::~MapTuningTables() = default;

const BLOCK_ENHANCE_ABILITY_INFO* MapTuningTables::GetBlockEnhanceAbilityInfo(int32_t abilityId) const {
  return BlockEnhanceAbilityInfo.find(abilityId);
}

// An unknown ability gives 0, the same as a level outside the row's values, so 0 does not tell the
// two cases apart.
double MapTuningTables::GetBlockEnhanceAbilityValue(int32_t beaType, int32_t level) const {
  const BLOCK_ENHANCE_ABILITY_INFO* ability = GetBlockEnhanceAbilityInfo(beaType);
  return ability ? ability->GetAbilityValue(level) : 0;
}

std::vector<const BLOCK_ENHANCE_ABILITY_INFO*> MapTuningTables::GetCurrentBlockEnhanceAbilityInfos() const {
  return allWhere(BlockEnhanceAbilityInfo,
                  [](const BLOCK_ENHANCE_ABILITY_INFO& ability) { return *ability.selectList; });
}

const BLOCK_ENHANCE_LEVEL_EXP* MapTuningTables::GetBlockEnhanceLevelExpInfo(int32_t blockId) const {
  return BlockEnhanceLevelInfos.find(blockId);
}

const BLOCK_ENHANCE_RESET_INFO* MapTuningTables::GetBlockEnhanceResetInfo(int32_t resetType) const {
  return BlockEnhanceResetInfo.find(resetType);
}

// All stages of a landmark share its type and are told apart by itemInfoID, whose order is the
// order of the stages: rows 305 and 301 come back as 301, 305. An unknown type gives an empty
// list.
std::vector<const ITEM_LANDMARK*> MapTuningTables::GetBreakThroughInfo(int32_t landmarkType) const {
  auto stages =
      allWhere(ItemLandmarks, [&](const ITEM_LANDMARK& landmark) { return landmark.type == landmarkType; });
  std::ranges::sort(stages, {}, &ITEM_LANDMARK::itemInfoID);
  return stages;
}
