// Guild raid, arena, hardcore mode, damage ladder, block enhancements: progress and presets.
#pragma once

#include "data/records/codec.h"

struct USER_GUILD_RAID_INFO {
  int32_t season = 0;
  int32_t id = 0;  // the boss
  int32_t ticketCnt = 0;
  int32_t chargeCount = 0;
  int64_t resetTime = 0;
  int64_t todayMaxScore = 0;
  int64_t guildAddScore = 0;
  int32_t rewardSeason = 0;
  bool useSupportSkillcard = false;
  bool useSupportGoods = false;
  void fields(auto&& f) {
    FIELDS(season, id, ticketCnt, chargeCount, resetTime, todayMaxScore, guildAddScore, rewardSeason,
           useSupportSkillcard, useSupportGoods);
  }
};

// A preset of items for the guild raid. A serial number below 1 is an empty slot.
struct USER_GUILD_RAID_EQUIP_INFO {
  int32_t slotNumber = -1;
  std::array<int64_t, 9> skillcardSeq{};
  std::array<int64_t, 8> goodsSeq{};
  int64_t diceSeq = -1;
  int64_t characterSeq = -1;
  void fields(auto&& f) { FIELDS(slotNumber, skillcardSeq, goodsSeq, diceSeq, characterSeq); }
  // Goods may be missing.
  bool IsValidate() const;
  // Whether both hold the same items, whatever their slot numbers.
  bool IsEqual(const USER_GUILD_RAID_EQUIP_INFO& other) const;
};

// A preset for the arena. A slot names its item by serial number or by catalogue id.
struct USER_MATCHUP_ARENA_EQUIP_INFO {
  std::array<int64_t, 9> skillcardSeq{};
  std::array<int32_t, 9> skillcardID{};
  std::array<int64_t, 8> goodsSeq{};
  std::array<int32_t, 8> goodsID{};
  int64_t diceSeq = 0;
  int32_t diceID = 0;
  int64_t characterSeq = 0;
  int32_t characterID = 0;
  void fields(auto&& f) {
    FIELDS(skillcardSeq, skillcardID, goodsSeq, goodsID, diceSeq, diceID, characterSeq, characterID);
  }
  // Goods may be missing.
  bool IsValid() const;
};

struct USER_HARDCORE_INFO {
  int32_t hardcoreWinCount = 0;
  int32_t hardcoreMaxWinCount = 0;
  int32_t hardcorePlayCount = 0;
  int64_t hardcorePoint = 0;
  int64_t hardcorePointMax = 0;
  int64_t hardcoreVey = 0;
  int32_t hardcoreSeason = 0;
  int32_t hardcoreRound = 0;
  int32_t hardcoreRewardSeason = 0;
  int32_t hardcoreRewardRound = 0;
  int32_t totalWin = 0;
  int32_t totalLose = 0;
  int32_t useVeyCnt = 0;
  int32_t hardcoreToken = 0;
  bool actived = false;
  bool ticketed = false;
  std::array<int32_t, 9> skillcardSlotEnchant{};
  std::array<int32_t, 8> goodsSlotEnchant{};
  int32_t characterSlotEnchant = 0;
  int32_t diceSlotEnchant = 0;
  std::array<int32_t, 50> slotOpenSkillcard{};
  std::array<int32_t, 50> slotOpenGoods{};
  std::array<int32_t, 50> slotOpenCharacter{};
  std::array<int32_t, 50> slotOpenDice{};
  void fields(auto&& f) {
    FIELDS(hardcoreWinCount, hardcoreMaxWinCount, hardcorePlayCount, hardcorePoint, hardcorePointMax,
           hardcoreVey, hardcoreSeason, hardcoreRound, hardcoreRewardSeason, hardcoreRewardRound, totalWin,
           totalLose, useVeyCnt, hardcoreToken, actived, ticketed, skillcardSlotEnchant, goodsSlotEnchant,
           characterSlotEnchant, diceSlotEnchant, slotOpenSkillcard, slotOpenGoods, slotOpenCharacter,
           slotOpenDice);
  }
  // Keeps the ticket and the enchantments of the slots.
  void Clear();
};

// A preset for the hardcore mode, by catalogue ids.
struct USER_HARDCORE_EQUIP_INFO {
  std::array<int32_t, 9> skillcard{};
  std::array<int32_t, 8> goods{};
  int32_t character = 0;
  int32_t characterGrade = 0;
  int32_t dice = 0;
  int32_t diceGrade = 0;
  void fields(auto&& f) { FIELDS(skillcard, goods, character, characterGrade, dice, diceGrade); }
};

struct USER_DAMAGE_LADDER_INFO {
  int32_t season = -1;
  int64_t rank = -1;
  int64_t maxDamage = 0;
  int64_t resetTime = -1;
  bool isReward = false;
  void fields(auto&& f) { FIELDS(season, rank, maxDamage, resetTime, isReward); }
};

// The enhancement of one block under one map ability, with the landmark on it.
struct USER_BLOCK_ENHANCE_INFO {
  int32_t mapAbilityId = 0;
  int32_t blockId = 0;
  int32_t level = 0;
  int32_t blockAbilityId = 0;
  int32_t landmarkId = 0;
  int32_t landmarkLevel = 0;
  void fields(auto&& f) { FIELDS(mapAbilityId, blockId, level, blockAbilityId, landmarkId, landmarkLevel); }
};
