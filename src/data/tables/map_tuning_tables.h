// Map tuning, in which players enhance the blocks of their own boards and build landmarks on them.
#pragma once

#include "data/tables/table.h"

struct BLOCK_ENHANCE_ABILITY_INFO;
struct BLOCK_ENHANCE_LEVEL_EXP;
struct BLOCK_ENHANCE_RESET_INFO;
struct ITEM_LANDMARK;
struct LANDMARK_ABILITY;
struct LANDMARK_BREAKTHROUGH_EXP;
struct LANDMARK_LEVEL_EXP;
struct LANDMARK_PIECE_SELL_DATA;
struct LandmarkGachaRow;
struct MAPTUNING_DATA;
struct MAP_TUING_ITEM_INFO;

class MapTuningTables {
 public:
  // `abilityId` and `beaType` are a Define::BLOCK_ENHANCE_ABILITY_TYPE.
  const BLOCK_ENHANCE_ABILITY_INFO* GetBlockEnhanceAbilityInfo(int32_t abilityId) const;
  double GetBlockEnhanceAbilityValue(int32_t beaType, int32_t level) const;  // levels count from 1
  // The abilities that the player can choose from.
  std::vector<const BLOCK_ENHANCE_ABILITY_INFO*> GetCurrentBlockEnhanceAbilityInfos() const;
  const BLOCK_ENHANCE_LEVEL_EXP* GetBlockEnhanceLevelExpInfo(int32_t blockId) const;
  const BLOCK_ENHANCE_RESET_INFO* GetBlockEnhanceResetInfo(int32_t resetType) const;

  // A landmark and its breakthrough stages.
  std::vector<const ITEM_LANDMARK*> GetBreakThroughInfo(int32_t landmarkType) const;

  data::TableMap<BLOCK_ENHANCE_ABILITY_INFO> BlockEnhanceAbilityInfo;
  data::TableMap<BLOCK_ENHANCE_LEVEL_EXP> BlockEnhanceLevelInfos;  // by block
  data::TableMap<BLOCK_ENHANCE_RESET_INFO> BlockEnhanceResetInfo;
  data::TableRecord<MAPTUNING_DATA> MapTuningData;
  data::TableMap<ITEM_LANDMARK> ItemLandmarks;
  data::TableMap<LANDMARK_BREAKTHROUGH_EXP> LandmarkBreakThroughExpInfo;  // by grade
  data::TableMap<LANDMARK_LEVEL_EXP> LandmarkLevelUpExpInfo;              // by grade
  data::TableMap<LANDMARK_ABILITY> LandmarkAbilitys;
  data::TableMap<MAP_TUING_ITEM_INFO> MapTuningItems;              // by itemType
  data::TableMap<LANDMARK_PIECE_SELL_DATA> LandmarkPieceSellData;  // by grade
  data::TableList<LandmarkGachaRow> LandmarkGachaItems;

 protected:
  MapTuningTables();
  ~MapTuningTables();
};
