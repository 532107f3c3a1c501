/*
 * Answers questions about dice from tables that are mostly keyed by the dice's item ID. Enchant
 * prices join two of them, the price row and the range of grades it is valid for. Abilities take
 * two steps: a dice names an abilityIndex, and abilities() picks the row that counts for it. What
 * is not found comes back as null, 0, -1 or an empty span, depending on the method.
 */
#include "data/tables/dice_tables.h"

#include "data/records/rows_dice.h"
#include "data/tables/table_reading.h"
#include "engine/log.h"

using data::by;
using data::Repeated;

DiceTables::DiceTables()
    : _itemDiceMap(by<&ITEM_DICE::itemInfoID>, Repeated::keepsFirst),
      _itemDiceDustMap(by<&ITEM_DICE_DUST::itemInfoID>),
      _itemDiceDustTicketMap(by<&ITEM_DICE_DUST_TICKET::itemInfoID>),
      _diceEnchantInfoMap(by<&DICE_ENCHANT_INFO::itemInfoID>),
      _diceEnchantGoldMap(by<&DICE_ENCHANT_GOLD::itemInfoID>),
      _diceEnchantDiceDustMap(by<&DICE_ENCHANT_DICE_DUST::itemInfoID>),
      _diceEffectMap(by<&DICE_EFFECT::itemInfoID>),
      _mapDicePrefabData(by<&DICE_PREFAB_DATA::itemID>, Repeated::keepsFirst),
      _diceLevelRewardInfoMap(by<&DICE_LEVEL_REWARD_INFO::level>) {
  _mapDicePrefabData.readFrom({"Client/Dice_Prefabs", "Client/Dice_Templates"});  // it goes by either name
}

DiceTables::~DiceTables() = default;

const DICE_ENCHANT_INFO* DiceTables::GetDiceEnchantInfo(int32_t itemInfoID_Dice) const {
  return _diceEnchantInfoMap.find(itemInfoID_Dice);
}

namespace {

// The range counts from 1 and `grade` from 0, hence the + 1. With a range of 3 to 9, grade 1
// becomes 2 and costs 0, grade 2 becomes 3 and costs sell_value[2], and grade 9 becomes 10 and
// costs 0.
template <class Cost>
int64_t enchantCost(const Cost* cost, const DICE_ENCHANT_INFO* range, int32_t grade) {
  if (!cost || !range || grade + 1 < range->enchantValueMin || grade + 1 > range->enchantValueMax) return 0;
  // The range comes from data and may be wider than the array: a minimum of 0 lets grade -1
  // through to here.
  return grade >= 0 && grade < std::ssize(cost->sell_value) ? cost->sell_value[grade] : 0;
}

}  // namespace

int64_t DiceTables::GetDiceEnchantGoldNeedValue(int32_t itemInfoID_Dice, int32_t grade) const {
  return enchantCost(_diceEnchantGoldMap.find(itemInfoID_Dice), GetDiceEnchantInfo(itemInfoID_Dice), grade);
}

int64_t DiceTables::GetDiceEnchantDustNeedValue(int32_t itemInfoID_Dice, int32_t grade) const {
  return enchantCost(_diceEnchantDiceDustMap.find(itemInfoID_Dice), GetDiceEnchantInfo(itemInfoID_Dice),
                     grade);
}

int32_t DiceTables::GetDiceDustItemInfoID(int32_t itemInfoID_Dice) const {
  const DICE_ENCHANT_DICE_DUST* row = _diceEnchantDiceDustMap.find(itemInfoID_Dice);
  return row ? row->itemInfoID_Dust : 0;
}

int32_t DiceTables::GetDiceDustOwnerDiceInfoID(int32_t itemInfoID_DiceDust) const {
  // The map is keyed by dice, so the way back from a dust is a scan over the rows; where several
  // dice name the dust, the last wins.
  const auto* row = data::lastWhere(_diceEnchantDiceDustMap, [&](const DICE_ENCHANT_DICE_DUST& row) {
    return row.itemInfoID_Dust == itemInfoID_DiceDust;
  });
  return row ? row->itemInfoID : 0;
}

const DICE_ABILITY_INFO* DiceTables::abilities(int32_t abilityIndex) const {
  const auto rows = _diceAbilityMap.find(abilityIndex);
  return rows.empty() ? nullptr : &rows.back();
}

namespace {

// Takes 64 bits, as an enchant value narrowed before the check could wrap into the valid range.
bool isGrade(int64_t grade) {
  constexpr int64_t count = std::tuple_size_v<decltype(DICE_ABILITY::abilityValue)>;
  return grade >= 0 && grade < count;
}

}  // namespace

DiceTables::Ability DiceTables::GetDiceAbility(int32_t abilityIndex, int32_t rowIndex, int64_t grade) const {
  const DICE_ABILITY_INFO* info = abilities(abilityIndex);
  if (!info) {
    engine::logError("Not Found GetDiceAbility abilityIndex:" + std::to_string(abilityIndex));
    return {};
  }
  if (rowIndex < 0 || rowIndex >= std::ssize(info->abilityInfo)) return {};
  const DICE_ABILITY& ability = info->abilityInfo[rowIndex];
  // A grade out of range still yields the type, with value 0, whereas a bad rowIndex yields type
  // -1.
  return {ability.abilityType, isGrade(grade) ? ability.abilityValue[grade] : 0};
}

int32_t DiceTables::GetDiceAbilityIdx(int32_t itemInfoId, int64_t enchantValue, int32_t type) const {
  const ITEM_DICE* dice = _itemDiceMap.find(itemInfoId);
  const DICE_ABILITY_INFO* info = dice ? abilities(dice->abilityIndex) : nullptr;
  if (!info || !isGrade(enchantValue)) return -1;
  // The first entry of this type decides. A result of 0 means the ability is there but has no
  // value at this grade, unlike -1.
  for (const DICE_ABILITY& ability : info->abilityInfo)
    if (ability.abilityType == type) return ability.abilityValue[enchantValue];
  return -1;
}

int32_t DiceTables::GetDiceAbilityCount(int32_t abilityIndex, int64_t grade) const {
  const DICE_ABILITY_INFO* info = abilities(abilityIndex);
  if (!info || !isGrade(grade)) return 0;
  return static_cast<int32_t>(std::ranges::count_if(info->abilityInfo, [&](const DICE_ABILITY& ability) {
    // An entry with a negative type is an empty slot, even if it carries a value.
    return ability.abilityType >= 0 && ability.abilityValue[grade] > 0;
  }));
}

std::span<const DICE_REWARD_INFO> DiceTables::GetDiceTreasureRewardItem(int32_t rewardIndex) const {
  const auto rewards = _diceRewardInfoIndexMap.find(rewardIndex);
  // A span's first() must not ask for more than it has, so two rewards give two and six give four.
  return rewards.first(std::min<size_t>(rewards.size(), 4));
}

const DICE_EFFECT* DiceTables::GetDiceEffect(int32_t diceItemID, bool isCommonDice) const {
  constexpr int32_t commonDice = 1;
  // Common dice share the effect row of item 1, and diceItemID is then ignored.
  return _diceEffectMap.find(isCommonDice ? commonDice : diceItemID);
}

const DICE_PREFAB_DATA* DiceTables::GetDicePrefab(int32_t diceID) const {
  return _mapDicePrefabData.find(diceID);
}
