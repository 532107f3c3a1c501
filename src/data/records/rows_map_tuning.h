// Map tuning: enhanced blocks and landmarks.
#pragma once

#include "data/records/codec.h"
#include "data/records/define.h"
#include "data/records/item_base.h"
#include "data/records/rows_decoration.h"
#include "data/records/skill_script.h"
#include "data/records/table.h"

// A value for each level, from level 1 on.
std::vector<double> levelValues(std::string_view text);

// The first `count` numbers between semicolons or commas. Fewer throw std::invalid_argument.
template <class Int, int count>
std::array<Int, count> firstNumbers(std::string_view text) {
  const auto values = data::longIntegers(text);
  if (std::ssize(values) < count)
    throw std::invalid_argument("too few numbers in \"" + std::string(text) + "\"");
  std::array<Int, count> result;
  std::ranges::transform(values.begin(), values.begin() + count, result.begin(),
                         [](int64_t value) { return static_cast<Int>(value); });
  return result;
}

// "7;1.5": an ability and its value. Both are 0 in a text with no or more than two parts.
std::pair<int32_t, double> breakThrough(std::string_view text);

struct BLOCK_ENHANCE_ABILITY_INFO {
  static constexpr data::Table table{232, "block_level_ability"};
  int32_t abilityType = 0;  // Define::BLOCK_ENHANCE_ABILITY_TYPE
  data::Converted<data::Text<32>, levelValues> abilityValues;
  data::Flag selectList;
  data::Text<128> displayResource;
  data::Text<32> abilityTitle;
  data::Text<32> abilityDesc;
  double GetAbilityValue(int level) const;
  void fields(auto&& f) {
    FIELDS(abilityType, abilityValues, selectList, displayResource, abilityTitle, abilityDesc);
  }
};

struct BLOCK_ENHANCE_LEVEL_EXP {
  static constexpr data::Table table{180, "block_level_exp"};
  int32_t _blockId = -1;
  int32_t _enhanceExpItemType = 0;
  int32_t _enhanceExpItemId = -1;
  data::IntList<32> _dicExps;
  int32_t _enhanceCostPriceType = 0;
  int32_t _enhanceCostPriceId = -1;
  data::Converted<data::Text<128>, data::longIntegers> _dicPrices;

  struct Price {
    int32_t type = 0;
    int32_t id = 0;
    int64_t value = 0;
  };
  int MaxLevel() const { return static_cast<int>(_dicExps.size()); }
  int GetNextExp(int curLevel) const;  // 0 at the last level
  Price GetNextPrice(int curLevel) const;
  int GetResetPieceCount(int curLevel) const;  // all experience up to this level

  void fields(auto&& f) {
    FIELDS(_blockId, _enhanceExpItemType, _enhanceExpItemId, _dicExps, _enhanceCostPriceType,
           _enhanceCostPriceId, _dicPrices);
  }
};

// What it costs to reset enhanced blocks.
struct BLOCK_ENHANCE_RESET_INFO : ITEM_BASE {
  static constexpr data::Table table{20, "block_reset_info"};
  enum BLOCK_ENHANCE_RESET_TYPE : int32_t { BLOCK = 1, MAP };
  int32_t key = 0;  // BLOCK_ENHANCE_RESET_TYPE
  void fields(auto&& f) {
    FIELDS(key);
    ITEM_BASE::fields(f);
  }
};

struct ITEM_LANDMARK {
  static constexpr data::Table table{736, "Item_LandMark"};
  static constexpr int32_t uncommon = 1, rare = 2;  // grades
  int32_t itemInfoID = 0;
  int32_t grade = 0;
  int32_t type = 0;
  int32_t nextItemInfoID = 0;
  int32_t activeCondition = 0;
  int32_t activeConditionValue = 0;
  int32_t activeBonusType = 0;
  int32_t activeBonusValue = 0;
  data::IntList<16> abilityCondition;  // the type of the condition, and a value
  data::Converted<data::Text<128>, firstNumbers<int32_t, 10>> abilityIds;
  data::Converted<data::Text<128>, firstNumbers<int32_t, 10>> abilityPercents;
  data::Converted<data::Text<16>, breakThrough> breakThroughAbility;
  data::Text<32> nameIndex;
  data::Text<64> prefabName;
  data::Text<128> atlasName;
  data::Text<128> atlasSpriteName;
  data::Text<32> breakthroughName;
  data::Text<32> breakthroughDesc;
  // The first form of a landmark. All its forms share the type, and its pieces have the type as their id.
  static const ITEM_LANDMARK* firstOfType(int32_t type);
  int abilityConditionType() const {
    return abilityCondition.size() == 1 || abilityCondition.size() == 2 ? abilityCondition[0] : 0;
  }
  int abilityConditionValue2() const { return abilityCondition.size() == 2 ? abilityCondition[1] : 0; }
  void fields(auto&& f) {
    FIELDS(itemInfoID, grade, type, nextItemInfoID, activeCondition, activeConditionValue, activeBonusType,
           activeBonusValue, abilityCondition, abilityIds, abilityPercents, breakThroughAbility, nameIndex,
           prefabName, atlasName, atlasSpriteName, breakthroughName, breakthroughDesc);
  }
};

struct MAPTUNING_DATA {
  static constexpr data::Table table{32, "map_tuning_data"};
  int32_t maxGachaCount = 0;
  int32_t gachaTicketType = 0;
  int32_t gachaWalletType = 0;
  int64_t gachaWalletValue = 0;
  int32_t pickUpLandMarkId = 0;
  int32_t landMarkChangeRate = 0;
  int32_t landMarkExpChangeRate = 0;
  void fields(auto&& f) {
    FIELDS(maxGachaCount, gachaTicketType, gachaWalletType, gachaWalletValue, pickUpLandMarkId,
           landMarkChangeRate, landMarkExpChangeRate);
  }
};

struct LANDMARK_LEVEL_EXP {
  static constexpr data::Table table{276, "landmark_level_exp"};
  int32_t grade = 0;
  int32_t expItemType = 0;
  int32_t expItemId = 0;
  data::Converted<data::Text<128>, firstNumbers<int64_t, 10>> exps;
  int32_t costPriceType = 0;
  int32_t costPriceId = 0;
  data::Converted<data::Text<128>, firstNumbers<int64_t, 10>> prices;
  void fields(auto&& f) { FIELDS(grade, expItemType, expItemId, exps, costPriceType, costPriceId, prices); }
};

struct LANDMARK_BREAKTHROUGH_EXP {
  static constexpr data::Table table{268, "landmark_breakthrough_exp"};
  int32_t grade = 0;
  data::Converted<data::Text<128>, firstNumbers<int64_t, 6>> exps;
  int32_t costPriceType = 0;
  int32_t costPriceId = 0;
  data::Converted<data::Text<128>, firstNumbers<int64_t, 6>> prices;
  void fields(auto&& f) { FIELDS(grade, exps, costPriceType, costPriceId, prices); }
};

struct LANDMARK_ABILITY {
  static constexpr data::Table table{260, "landmark_ability"};
  int32_t abilityId = 0;
  ScriptText<256> scriptList;
  void fields(auto&& f) { FIELDS(abilityId, scriptList); }
};

struct MAP_TUING_ITEM_INFO : MEDAL_ITEM_DATA {
  static constexpr data::Table table{264, "map_tuning_item"};
};

struct LANDMARK_PIECE_SELL_DATA {
  static constexpr data::Table table{12, "landmark_piece_sell"};
  int32_t _grade = 0;
  int64_t _brickPerGrade = 0;
  void fields(auto&& f) { FIELDS(_grade, _brickPerGrade); }
};
