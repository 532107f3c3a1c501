// What a player takes into a match.
#pragma once

#include "data/records/codec.h"
#include "data/records/guild_records.h"
#include "data/records/mastery_records.h"
#include "data/records/mode_presets.h"
#include "data/records/pet_records.h"
#include "data/records/user_items.h"

struct USER_EQUIP_ITEM_SKILL_LIST {
  std::array<USER_ITEM_SKILL, 9> skillList;
  void fields(auto&& f) { FIELDS(skillList); }
};

struct USER_EQUIP_ITEM_GOODS {
  std::array<USER_ITEM_GOODS, 8> goodsList;
  void fields(auto&& f) { FIELDS(goodsList); }
  enum ESlot {
    MAIN_SLOT_1,
    MAIN_SLOT_2,
    MAIN_SLOT_3,
    MAIN_SLOT_4,
    SUB_SLOT_1,
    SUB_SLOT_2,
    SUB_SLOT_3,
    SUB_SLOT_4
  };
};

struct EQUIP_INSTANCE_ITEM_INFO {
  int32_t itemType = 0;
  int32_t itemInfoID = 0;
  int64_t item_price = 0;
  int64_t userItemSeq = 0;
  void fields(auto&& f) { FIELDS(itemType, itemInfoID, item_price, userItemSeq); }
};

// Three decks of skill cards, by serial number.
struct USER_EQUIP_ITEM_SKILL_LIST_DECK {
  int32_t index = 0;  // the deck in use
  std::array<std::array<int64_t, 9>, 3> seq_list{};
  void fields(auto&& f) { FIELDS(index, seq_list); }
};

// The items that the test mode asks to play with.
struct USER_TEST_EQUIP_INFO {
  int32_t characterID = -1;
  int32_t characterGrade = -1;
  int64_t characterExp = -1;
  int32_t characterTrsdId = -1;
  USER_ITEM_DICE dice;
  std::array<int32_t, 9> skillList{};
  std::array<int32_t, 9> skillTranscendExpList{};
  std::array<int32_t, 9> skillTranscendAbilityID1List{};
  std::array<int32_t, 9> skillTranscendAbilityID2List{};
  std::array<int32_t, 8> goodsList{};
  std::array<int32_t, 8> goodsGradeList{};
  std::array<int64_t, 8> goodsExpList{};
  std::array<int32_t, 8> goodsTranscendGrade{};
  std::array<int32_t, 8> goodsTranscendAbility{};
  std::array<int32_t, 4> instanceItemList{};
  data::Name nickName;
  data::Name guildName;
  std::array<int32_t, 9> skillNameTagList{};
  std::array<int32_t, 8> goodsNameTagList{};
  std::array<int32_t, 9> skillImprintList{};
  std::array<int32_t, 8> goodsImprintList{};
  std::array<int32_t, 9> skillImprintLevelList{};
  std::array<int32_t, 8> goodsImprintLevelList{};
  void fields(auto&& f) {
    FIELDS(characterID, characterGrade, characterExp, characterTrsdId, dice, skillList, skillTranscendExpList,
           skillTranscendAbilityID1List, skillTranscendAbilityID2List, goodsList, goodsGradeList,
           goodsExpList, goodsTranscendGrade, goodsTranscendAbility, instanceItemList, nickName, guildName,
           skillNameTagList, goodsNameTagList, skillImprintList, goodsImprintList, skillImprintLevelList,
           goodsImprintLevelList);
  }
};

// The kinds of items that a tournament entry holds.
struct TournamentItem {
  enum EItem : int32_t { None, Character, Dice, SkillCard, Goods, TeamCharacter };
};

// The items of a tournament entry, by serial number.
struct USER_TOURNAMENT_EQUIP_INFO {
  std::array<int64_t, 9> skillcardSeq{};
  std::array<int32_t, 9> skillcardID{};
  std::array<int64_t, 8> goodsSeq{};
  int32_t diceID = 0;
  int64_t diceSeq = 0;
  int64_t characterSeq = 0;
  int32_t stage = 0;
  std::array<int64_t, 3> characterSubSeq{};
  void fields(auto&& f) {
    FIELDS(skillcardSeq, skillcardID, goodsSeq, diceID, diceSeq, characterSeq, stage, characterSubSeq);
  }
  bool IsExistItem(TournamentItem::EItem kind, int64_t seq) const;
};

struct USER_EQUIP_INFO {
  int32_t subscriptionID = 0;
  int32_t titleID = 0;
  std::array<USER_GUILD_SHOP, 5> userGuildShop;
  int32_t guildEmblemLevel = 0;
  std::array<int32_t, 5> guildEmblemID{};
  std::array<int64_t, 5> guildEmblemLimitTime{};
  USER_ITEM_CHARACTER character;
  USER_ITEM_DICE dice;
  USER_ITEM_DICE secondDice;
  USER_EQUIP_ITEM_SKILL_LIST skillList;
  std::array<EQUIP_INSTANCE_ITEM_INFO, 4> instance;
  USER_ITEM_OTHER channelTicket;
  USER_EQUIP_ITEM_GOODS goodsList;
  bool playTodayMap = false;
  int32_t valueOfTodayMapBonus = 0;
  USER_ITEM_SKILL subscriptionSkillcard;
  std::array<std::array<int32_t, 2>, 8> mapPresetInfo{};  // a map and its preset each
  int32_t boostBonusCurrent = 0;
  int32_t boostBonusTotalCount = 0;
  int64_t boostBonusResetTime = 0;
  std::array<USER_MASTERY_EQUIP_INFO, 8> masteryGoods;
  std::array<USER_MASTERY_EQUIP_INFO, 9> masterySkill;
  USER_MASTERY_EQUIP_INFO masteryCharacter;
  USER_MASTERY_EQUIP_INFO masteryDice;
  USER_MASTERY_EQUIP_INFO masteryDiceSecond;
  bool enableHiddenCard = true;
  std::array<USER_ITEM_CHARACTER, 3> characterSub;
  std::array<USER_MASTERY_EQUIP_INFO, 3> masteryCharacterSub;
  USER_PET_INFO petInfo;
  USER_PET_EQUIP_INFO petEquipInfo;
  USER_PET_ABILITY_INFO petAbilityInfo;
  USER_DECO_EQUIP_INFO decoEquipInfo;
  std::array<USER_BLOCK_ENHANCE_INFO, 32> blockEnhanceInfo;
  void fields(auto&& f) {
    FIELDS(subscriptionID, titleID, userGuildShop, guildEmblemLevel, guildEmblemID, guildEmblemLimitTime,
           character, dice, secondDice, skillList, instance, channelTicket, goodsList, playTodayMap,
           valueOfTodayMapBonus, subscriptionSkillcard, mapPresetInfo, boostBonusCurrent,
           boostBonusTotalCount, boostBonusResetTime, masteryGoods, masterySkill, masteryCharacter,
           masteryDice, masteryDiceSecond, enableHiddenCard, characterSub, masteryCharacterSub, petInfo,
           petEquipInfo, petAbilityInfo, decoEquipInfo, blockEnhanceInfo);
  }
};
