// Expedition, trial, hardcore mode, national war, arena and test mode.
#pragma once

#include "data/records/codec.h"
#include "data/records/converted.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

struct TESTMODE_SKILLCARD {
  static constexpr data::Table table{68, "Client/skillcard_test_mode"};
  int32_t id = 0;
  data::Date<64> startDate;
  void fields(auto&& f) { FIELDS(id, startDate); }
};

struct TESTMODE_GOODS {
  static constexpr data::Table table{68, "Client/goods_test_mode"};
  int32_t id = 0;
  data::Date<64> startDate;
  void fields(auto&& f) { FIELDS(id, startDate); }
};

struct EXPEDITION_INFO_DATA {
  static constexpr data::Table table{52, "expedition_info"};
  int32_t winCount = 0;
  int32_t rewardItemType = 0;
  int32_t rewardItemId = 0;
  int64_t rewardItemValue = 0;
  int32_t matchMinPowerRange = 0;
  int32_t matchMaxPowerRange = 0;
  int32_t matchReadySecond = 0;
  int32_t matchFightSecond = 0;
  ITEM_BASE reduceTimeItem;
  void fields(auto&& f) {
    FIELDS(winCount, rewardItemType, rewardItemId, rewardItemValue, matchMinPowerRange, matchMaxPowerRange,
           matchReadySecond, matchFightSecond, reduceTimeItem);
  }
};

// What each part of a loadout adds to its power.
struct EXPEDITION_POWER_POINT_INFO {
  static constexpr data::Table table{288, "expedition_power_point"};
  int32_t charLevelPoint = 0;
  int32_t charPlusFlag = 0;
  std::array<int32_t, 12> charGradePoint{};
  std::array<int32_t, 6> diceGradePoint{};
  std::array<int32_t, 3> diceTranscendPoint{};
  int32_t skillEnchantFlag = 0;
  int32_t skillHologramFlag = 0;
  std::array<int32_t, 8> skillGradePoint{};
  std::array<int32_t, 30> skillTranscendPoint{};
  int32_t goodsGradePoint = 0;
  int32_t goodsEnchantPoint = 0;
  int32_t goodsHologramPoint = 0;
  std::array<int32_t, 6> goodsTranscendPoint{};
  void fields(auto&& f) {
    FIELDS(charLevelPoint, charPlusFlag, charGradePoint, diceGradePoint, diceTranscendPoint, skillEnchantFlag,
           skillHologramFlag, skillGradePoint, skillTranscendPoint, goodsGradePoint, goodsEnchantPoint,
           goodsHologramPoint, goodsTranscendPoint);
  }
};

struct EXPEDITION_SHOP_RESET_INFO {
  static constexpr data::Table table{68, "expedition_shop_reset"};
  int32_t id = 0;
  data::Converted<data::Text<32>, data::shopDate> startDate;
  data::Converted<data::Text<32>, data::shopDate> endDate;
  void fields(auto&& f) { FIELDS(id, startDate, endDate); }
};

struct EXPEDITION_SHOP_INFO {
  static constexpr data::Table table{232, "expedition_shop_list"};
  int32_t id = 0;
  data::Text<32> nameStr;
  REWARD_ITEM_INFO rewardItem;
  int32_t winCount = 0;
  int32_t displayOrder = 0;
  int32_t buyCount = 0;
  int32_t buyItemType = 0;
  int32_t buyItemId = 0;
  std::array<int64_t, 12> buyItemValue{};
  void fields(auto&& f) {
    FIELDS(id, nameStr, rewardItem, winCount, displayOrder, buyCount, buyItemType, buyItemId, buyItemValue);
  }
};

struct MATCHUP_ARENA_ITEM_INFO {
  static constexpr data::Table table{8, "matchup_arena_item"};
  int32_t _itemType = 0;
  int32_t _itemId = 0;
  void fields(auto&& f) { FIELDS(_itemType, _itemId); }
};

// Days of the week from Sunday, 0; seconds after midnight UTC.
struct HARDCORE_CONFIG {
  static constexpr data::Table table{152, "hardcore_mode"};
  int32_t enterStampType = 0;
  int32_t enterLimitLevel = 0;
  int32_t enterLimitLP = 0;
  int32_t skillSlotOpenCost = 0;
  int32_t characterSlotOpenCost = 0;
  int32_t goodsSlotOpenCost = 0;
  int32_t diceSlotOpenCost = 0;
  int32_t convertLP = 0;
  int64_t ticketBuyLimitVey = 0;
  int64_t ticketBuyCost = 0;
  int32_t ticketBuyRate = 0;
  int32_t startDay = 0;
  int32_t startSecond = 0;
  int32_t endDay = 0;
  int32_t endSecond = 0;
  int32_t startToken = 0;
  REWARD_ITEM_INFO rewardItem;

  bool IsPlayDayOfWeek(int dayOfWeek) const;
  // When play begins and ends on the day of `now`.
  std::pair<int64_t, int64_t> GetPlayTime(int64_t now) const;
  int64_t FindNextPlayStartTime(int64_t now) const;  // after that day

  void fields(auto&& f) {
    FIELDS(enterStampType, enterLimitLevel, enterLimitLP, skillSlotOpenCost, characterSlotOpenCost,
           goodsSlotOpenCost, diceSlotOpenCost, convertLP, ticketBuyLimitVey, ticketBuyCost, ticketBuyRate,
           startDay, startSecond, endDay, endSecond, startToken, rewardItem);
  }
};

struct HARDCORE_SLOT_ENHANCE {
  static constexpr data::Table table{12, "hardcore_slot_enhance"};
  int32_t slotItemType = 0;
  int32_t slotLevel = 0;
  int32_t slotEnhanceCost = 0;
  void fields(auto&& f) { FIELDS(slotItemType, slotLevel, slotEnhanceCost); }
};

// An item that all players can use in the hardcore mode.
struct HARDCORE_DEFAULT_ITEM {
  static constexpr data::Table table{8, "hardcore_default_item"};
  int32_t itemType = 0;
  int32_t itemValue = 0;
  void fields(auto&& f) { FIELDS(itemType, itemValue); }
};

struct HARDCORE_REWARD_DATA {
  static constexpr data::Table table{412, "hardcore_reward"};
  int32_t rewardSeason = 0;
  int32_t minRank = 0;
  int32_t maxRank = 0;
  std::array<REWARD_ITEM_INFO, 5> rewards;
  void fields(auto&& f) { FIELDS(rewardSeason, minRank, maxRank, rewards); }
};

// A level of the trial, with the loadout of the opponent.
struct TRIAL_INFO {
  static constexpr data::Table table{184, "trial_level_info"};
  int32_t level = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  int32_t mapId = 0;
  int64_t veyMoney = 0;
  int64_t playMoney = 0;
  std::array<int32_t, 9> skills{};
  std::array<int32_t, 8> goods{};
  std::array<int32_t, 2> dices{};
  int32_t charId = 0;
  void fields(auto&& f) {
    FIELDS(level, rewardItemInfo, mapId, veyMoney, playMoney, skills, goods, dices, charId);
  }
};

struct TRIAL_CATEGORY_ABILITY_DATA {
  int32_t abilityType = 0;
  std::array<int32_t, 3> abilityValue{};
  void fields(auto&& f) { FIELDS(abilityType, abilityValue); }
};

struct TRIAL_BUFF_CATEGORY {
  enum Type : int32_t { TRIAL_BUFF_NONE, TRIAL_BUFF_STAT, TRIAL_BUFF_ABILITY, TRIAL_BUFF_SKILLCARD };
};

struct TRIAL_BUFF_DATA {
  static constexpr data::Table table{32, "trial_buff_prob"};
  int32_t id = 0;
  int32_t level = 0;
  int32_t category = 0;  // TRIAL_BUFF_CATEGORY
  TRIAL_CATEGORY_ABILITY_DATA abilityData;
  int32_t prob = 0;
  void fields(auto&& f) { FIELDS(id, level, category, abilityData, prob); }
};

struct WAR_RESTRICT_TYPE {
  enum Type : int32_t { ANTI_SHIELD = 1, GREEN_BELT, DURACELL, MINIMALIST, NONE_STEALER, TIME_STOP };
};

struct WAR_RESTRICT_INFO {
  static constexpr data::Table table{232, "war_restrict"};
  int32_t restrictType = 0;  // WAR_RESTRICT_TYPE
  int32_t restrictValue = 0;
  data::Text<32> nameIdx;
  data::Text<32> descIdx;
  data::Text<32> ingameDescIdx;
  data::Text<128> resourctPath;
  void fields(auto&& f) {
    FIELDS(restrictType, restrictValue, nameIdx, descIdx, ingameDescIdx, resourctPath);
  }
};
