// Dice and dice dust: the catalogue, abilities and treasures, enchanting and its prices, looks.
#pragma once

#include "data/tables/table.h"

struct DICE_ABILITY_GROUP;
struct DICE_ABILITY_INFO;
struct DICE_DUST_VALUE_PROBABILITY;
struct DICE_EFFECT;
struct DICE_ENCHANT_DICE_DUST;
struct DICE_ENCHANT_GOLD;
struct DICE_ENCHANT_INFO;
struct DICE_LEVEL_REWARD_INFO;
struct DICE_MICRO_CTRL_LIMIT_DATA;
struct DICE_PREFAB_DATA;
struct DICE_REWARD_INFO;
struct ITEM_DICE;
struct ITEM_DICE_DUST;
struct ITEM_DICE_DUST_TICKET;

class DiceTables {
 public:
  const DICE_ENCHANT_INFO* GetDiceEnchantInfo(int32_t itemInfoID_Dice) const;
  // What enchanting costs at `grade`, 0 where the dice cannot be enchanted.
  int64_t GetDiceEnchantGoldNeedValue(int32_t itemInfoID_Dice, int32_t grade) const;
  int64_t GetDiceEnchantDustNeedValue(int32_t itemInfoID_Dice, int32_t grade) const;
  // The dust of a dice, and the dice of a dust; 0 for none.
  int32_t GetDiceDustItemInfoID(int32_t itemInfoID_Dice) const;
  int32_t GetDiceDustOwnerDiceInfoID(int32_t itemInfoID_DiceDust) const;

  struct Ability {
    int32_t type = -1;
    int64_t value = 0;
  };
  Ability GetDiceAbility(int32_t abilityIndex, int32_t rowIndex, int64_t grade) const;
  // The ability's value; -1 when the dice has no such ability. `type` is a Define::ABILITY_TYPE.
  int32_t GetDiceAbilityIdx(int32_t itemInfoId, int64_t enchantValue, int32_t type) const;
  int32_t GetDiceAbilityCount(int32_t abilityIndex, int64_t grade) const;

  std::span<const DICE_REWARD_INFO> GetDiceTreasureRewardItem(int32_t rewardIndex) const;  // at most four
  const DICE_EFFECT* GetDiceEffect(int32_t diceItemID, bool isCommonDice) const;
  const DICE_PREFAB_DATA* GetDicePrefab(int32_t diceID) const;

  data::TableMap<ITEM_DICE> _itemDiceMap;
  data::TableFamily<DICE_ABILITY_INFO> _diceAbilityMap;         // the last row counts
  data::TableFamily<DICE_REWARD_INFO> _diceRewardInfoIndexMap;  // by rewardIndex
  data::TableMap<ITEM_DICE_DUST> _itemDiceDustMap;
  data::TableMap<ITEM_DICE_DUST_TICKET> _itemDiceDustTicketMap;
  data::TableFamily<DICE_DUST_VALUE_PROBABILITY> _diceDustValueProbabilityMap;  // by probability_value
  data::TableMap<DICE_ENCHANT_INFO> _diceEnchantInfoMap;                        // these three by dice
  data::TableMap<DICE_ENCHANT_GOLD> _diceEnchantGoldMap;
  data::TableMap<DICE_ENCHANT_DICE_DUST> _diceEnchantDiceDustMap;
  data::TableMap<DICE_EFFECT> _diceEffectMap;
  data::TableMap<DICE_PREFAB_DATA> _mapDicePrefabData;
  data::TableMap<DICE_LEVEL_REWARD_INFO> _diceLevelRewardInfoMap;  // by level
  data::TableList<DICE_MICRO_CTRL_LIMIT_DATA> _listDiceMicroCtrlData;
  data::TableList<DICE_ABILITY_GROUP> _diceAbilityGroupList;

 protected:
  DiceTables();
  ~DiceTables();

 private:
  const DICE_ABILITY_INFO* abilities(int32_t abilityIndex) const;
};
