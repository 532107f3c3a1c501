// What the server has added to a player's abilities during the match, or taken from them.
#pragma once

#include <cstdint>
#include <map>
#include <vector>

class PlayerAbilities {
 public:
  // --- from the map, by Define::ABILITY_TYPE
  class MAP_ABILITY {
   public:
    int32_t GetMapAbilityValue(int32_t abilityType) const { return valueIn(abilities_, abilityType); }
    void AddMapAbility(int32_t abilityType, int32_t addAbilityValue);

   private:
    std::map<int32_t, int32_t> abilities_;
  };
  MAP_ABILITY _mapAbility;

  // --- from anybody's imprints
  struct ABILITY_IMPRINT_VALUE {
    int64_t triggerPlayerId, abilityValue;
  };
  std::vector<ABILITY_IMPRINT_VALUE> imprintPlusDiceControlValues, imprintMinusDiceControlValues;
  std::vector<ABILITY_IMPRINT_VALUE> imprintPlusGoodsRateValues, imprintMinusGoodsRateValues;

  // --- of the player's enhanced landmarks; 0 for a block that the server has not named
  void UpdateEnhancedLandmarkCondition(int32_t blockId, int32_t conditionValue) {
    landmarkConditions_[blockId] = conditionValue;
  }
  int32_t GetEnhancedLandmarkConditionValue(int32_t blockId) const {
    return valueIn(landmarkConditions_, blockId);
  }
  void UpdateEnhancedLandmarkActiveRate(int32_t blockId, int32_t activeRate) {
    landmarkActiveRates_[blockId] = activeRate;
  }
  int32_t GetEnhancedLandmarkActiveRate(int32_t blockId) const {
    return valueIn(landmarkActiveRates_, blockId);
  }

 private:
  static int32_t valueIn(const std::map<int32_t, int32_t>& values, int32_t key);

  std::map<int32_t, int32_t> landmarkConditions_, landmarkActiveRates_;
};

// A moment: the levels of the player's imprints have changed. They stand in the PlayInfo.
struct ImprintsControlled {
  int64_t playerID;
};
